#pragma once

#include "engine/engine.h"

namespace frontend {

// The logos and videos before the main menu.
class Splash : public Component {
public:
    FIELD(int, splashphase, -1);

    void beginsplash();  // during the start-up: lists the phases and begins the pause before the first
    void playfirstloadtimer();
    void skipsplash();

private:
    void update() override;
    void playsplash();
    Obj runningVideo() const;

    NEEDED_PART(mcqv);
    NEEDED_PART(kestrointro);
    NEEDED_PART(lumvikintro);
    List<std::string> splashmode;
    bool goplay = false;
    Routine firstloadwait;
};

}  // namespace frontend
