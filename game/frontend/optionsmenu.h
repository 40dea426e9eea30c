#pragma once

#include "engine/engine.h"

namespace frontend {

// The main menu's options panel and its music. The knobs on it look after themselves.
class OptionsMenu : public Room {
public:
    void playMusic();
    void gomainmenuoptions();
    void goloadoptions();
    void loadoptionssetting();  // makes way for one of the panels that it leads to
    void mainmenuoptionsdone();
    void closevideoptions();  // back from such a panel

private:
    void updatebgmsound();

    NEEDED_PART(soundbgm);
    NEEDED_PART(mcoptionsmenumobile);
    NEEDED_PART(mcvolumes);
    NEEDED_PART(btnvideosettings);
    NEEDED_PART(btnqualitymobile);
    NEEDED_PART(btnresetgame);
    NEEDED_PART(btnchangegooglesave);
    NEEDED_PART(btnoptionsback);
    NEEDED_PART(txtlanguagemobile);
};

}  // namespace frontend
