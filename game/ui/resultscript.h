#pragma once

#include "engine/engine.h"

namespace ui {

class Hatching;
class SecretPopups;
class Tally;

// The scene after a battle: the newspaper, then the score page. Everything is credited and saved
// when it starts; nothing that the player does here changes that.
class resultscript : public Component {
    Rooms rooms;

public:
    resultscript();

    SecretPopups& popups;
    Tally& tally;
    Hatching& hatching;

    FIELD(int, resultphase, 0);  // 0 the newspaper, 1 the score page

    void gonextresult();
    void retryresult();
    void goloadpts();

private:
    void start() override;
    void writeTicker();
    void showNews();
    void credit();
    void reachLevelSecrets();
    void showScore();
    void leave();

    NEEDED_PART(soundbgm);
    NEEDED_PART(btnnext);
    NEEDED_PART(btnretry);
    NEEDED_PART(mcnews);
    NEEDED_PART(mcnewscity);
    PARTS(mcnewsvorllist);
    NEEDED_PART(mcnewsmannequin);
    PARTS(mceyes);  // by vorl
    NEEDED_PART(txtnews);
    NEEDED_PART(txtbtnnewsline);
    NEEDED_PART(mcscore);
    NEEDED_PART(txtpts);
    NEEDED_PART(txtmeat);
    NEEDED_PART(txthalokey);
};

}  // namespace ui
