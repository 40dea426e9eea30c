#pragma once

#include "engine/engine.h"

#include "game/state/armaments.h"
#include "game/state/belongings.h"
#include "game/state/cloudsave.h"
#include "game/state/display.h"
#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/keys.h"
#include "game/state/lighting.h"
#include "game/state/mutations.h"
#include "game/state/quests.h"
#include "game/state/save.h"
#include "game/state/secrets.h"
#include "game/state/skills.h"
#include "game/state/skinlooks.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"

namespace frontend {
class Splash;
}

namespace state {

class Startup;

// The house of everything that outlives a scene, and the component that starts the game.
// The static rooms last for the whole run; the others end with the scene "splash".
class splashscript : public Component {
    Rooms rooms;

public:
    splashscript();

    Startup& startup;          // fills the static rooms, once
    frontend::Splash& splash;  // logos and videos, then the main menu

    static constexpr Progress& progress = Save::live;  // what the player has earned
    static constexpr Settings& settings = Save::live;  // options, and the screen's shape
    static Handover handover;                          // from one scene to the next
    static Edition edition;                            // flags, version, leaderboard names
    static Belongings belongings;                      // cursor, log labels, button looks, badges
    static CloudSave cloudsave;                        // sign-in and the cloud's saved game
    static Tuning tuning;                              // constants; skin and decoration values
    static Skills skills;                              // base stats and skill numbers
    static Mutations mutations;
    static Armaments armaments;
    static SkinLooks skinlooks;
    static Texts texts;
    static Quests quests;
    static Secrets secrets;
    static Display display;
    static Keys keys;

    static void savegame();                   // to the cloud while that is the active save, else to this device
    static void loadgame();                   // from this device; a new game when it has no save
    static void resetvorlmutation(int vorl);  // back to a new vorl; does not save

    static std::string getinterfacetext(int ke) { return texts.getinterfacetext(ke); }
    static List<std::string> readthis(std::string_view table) { return Texts::readthis(table); }
    static void readtextasset() { texts.readtextasset(); }
    static bool addsecret(int ke, int jum) { return secrets.addsecret(ke, jum); }
    static void createnewquest(int vorlpake) { quests.createnewquest(vorlpake); }
    static void setthisquestdetail(Obj txtdesc, Obj txtprize, Obj mcprize, int ke, Obj mcbar) {
        quests.setthisquestdetail(txtdesc, txtprize, mcprize, ke, mcbar);
    }
    static void loadresolution() { Display::loadresolution(); }
    static void nohittingblack() { Display::nohittingblack(); }
    static void playlumvik(std::string_view tipe, bool loop = false) { Lighting::playlumvik(tipe, loop); }

private:
    void start() override;
    void update() override;
};

}  // namespace state
