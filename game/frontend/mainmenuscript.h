#pragma once

#include "engine/engine.h"

namespace frontend {

class Controls;
class KeyPrompt;
class OptionsMenu;
class ResetSave;
class SaveStores;
class SignIn;
class Title;
class VideoOptions;

// The main menu: what is where, and the buttons of its first page.
class mainmenuscript : public Component {
    Rooms rooms;

public:
    mainmenuscript();

    Title& title;          // the burning city behind everything
    OptionsMenu& options;  // volumes, and the way to the other panels
    VideoOptions& video;
    Controls& controls;
    KeyPrompt& prompt;
    ResetSave& resetsave;  // takes one vorl back to its beginning
    SignIn& signin;        // the game services and their saved game, behind a message line
    SaveStores& stores;    // the choice between this device and the cloud

    void gotitle();
    void showtitle(bool shown = true);  // the buttons; the logo stays, also behind the panels
    void mainmenuplaynow();
    void turnonkestro(int state);
    void loadcredits();
    void creditsdone();
    void followSettings();  // after a load, which brings its own

private:
    void start() override;
    void update() override;
    void quitting() override;

    NEEDED_PART(mctitle);
    NEEDED_PART(btnstartgame);
    NEEDED_PART(btnmainmenuoptions);
    NEEDED_PART(btnmainmenucredits);
    NEEDED_PART(btnmainmenuexit);
    NEEDED_PART(mckestro);
    NEEDED_PART(mccredits);
    NEEDED_PART(txtver);
    NEEDED_PART(txtlog);
};

}  // namespace frontend
