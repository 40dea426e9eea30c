#pragma once

#include "engine/engine.h"

#include "game/state/save.h"

namespace state {

struct Armaments;
struct Belongings;
struct CloudSave;
struct Display;
struct Edition;
struct Handover;
struct Keys;
struct Mutations;
struct Quests;
struct Secrets;
struct Skills;
struct SkinLooks;
class Startup;
struct Texts;
struct Tuning;

// The house of everything that outlives a scene, and the component that starts the game.
// The static rooms last for the whole run; the others end with the scene "splash". A file includes
// only the rooms that it speaks to.
class splashscript : public Component {
    Rooms rooms;

public:
    splashscript();

    Startup& startup;  // fills the static rooms, once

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

    static std::string getinterfacetext(int ke);
    static List<std::string> readthis(std::string_view table);
    static void readtextasset();
    static bool addsecret(int ke, int jum);
    static void createnewquest(int vorlpake);
    static void setthisquestdetail(Obj txtdesc, Obj txtprize, Obj mcprize, int ke, Obj mcbar);
    static void loadresolution();
    static void nohittingblack();
    static void playlumvik(std::string_view tipe, bool loop = false);

private:
    void start() override;
};

}  // namespace state
