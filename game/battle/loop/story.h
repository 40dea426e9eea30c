#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Spoken lines and their typewriter. When a scene is played is the business of the boss's arrival
// and of the tutorial.
class Story : public Room {
public:
    NEEDED_PART(mcstorybg);
    NEEDED_PART(mcstorychar);
    NEEDED_PART(txtstoryname);
    NEEDED_PART(txtstorytext);
    NEEDED_PART(btnnextstory);
    NEEDED_PART(btnskipstory);
    FIELD(int, storyindex, 0);
    FIELD(int, textindex, 0);
    List<std::string> storytextread;
    bool onskipstory = false;

    void setUp();
    void gostory(bool automatic);  // automatic: no buttons, and it goes on by itself
    void nextstory(bool automatic);
    void skipstory();
    void goloadnextstoryassets();
    bool closed() const { return mcstorybg->state() == 0; }

private:
    void showSpeaker(int speaker, int face);
    void talktimer(bool automatic);
    void close();
    void leadToBoss();
    List<std::string> storynametextread;
    std::string talktext, talktextreal;
    Routine talkwait;
};

}  // namespace battle
