#pragma once

#include "engine/engine.h"

namespace frontend {

// The scene after the last city: the vorl's picture, its ending typed line by line, the credits, and home.
class endingscript : public Component {
public:
    FIELD(int, endtextindex, -1);  // the line being typed; -1 before the first

    void goout();
    void goout2();

private:
    void start() override;
    void pauseBeforeLine();
    void beginLine();
    void typetimer();

    NEEDED_PART(mcending);
    NEEDED_PART(mcblack);
    NEEDED_PART(mctextmader);
    NEEDED_PART(txtending);
    NEEDED_PART(btnend);
    NEEDED_PART(mccredits);
    NEEDED_PART(soundbgm);

    List<std::string> endtextlist;
    std::string earlierLines;
    int typeindex = 0;
};

}  // namespace frontend
