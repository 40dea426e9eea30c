#pragma once

#include "game/battle/effects/hitflash.h"
#include "game/battle/ingamescript.h"

#include <array>

namespace battle {

// Anybody who walks, rides or flies by himself: civilian, soldier, knight, flyer or ally of the vorl.
// One step a tick runs the function of its `behavior`; those live in the files beside this one.
class humanscript : public Component {
public:
    FIELD(std::string, tipe);  // "civilian", "soldier", "knightsword", "wingsaur", ...
    FIELD(int, side, 0);       // 1: an ally of the vorl
    int tipesoldier = 0;       // its unit kind
    int humanno = 0;           // its number in the battle
    int hp = 0, hptemp = 0, atk = 0;
    bool invulnerable = false, dead = false, diecausemidas = false;
    float hpregen = -1, hpregentime = 0, hpregentimetemp = 0;  // a share of hptemp every so many steps

    NEEDED_PART(mcbody);  // where shots aim
    PART(figure);         // the drawing, which clips may move without moving the unit
    PART(mcskull);
    PART(mcgun);
    PART(mc1);  // mount, body or beam
    PART(mc2);
    PART(mc3);
    PART(mcwagon);
    PART(mcrider);
    PART(mcshootfxmader);
    PART(mchpbarmader);
    PART(mchpbar);
    PART(mcbug);
    PART(mctest);
    PART(mcwizlazercanvas);
    PART(mcwizlazermader);
    PART(mcwizlazer);
    PART(mcwizlazercore);
    PART(mcwizlazerend);
    Obj fxglower;  // the hit flash while it shows, unseen when it comes too soon
    HitFlash hitFlash;

    std::string behavior;
    float behaviortime = 0;
    std::string facing = "right";
    std::string waitbuffer;  // one call that came before the start
    Routine humanwait, glowerwait;

    // Where it lives, and where it flees to.
    std::string iminwhere;  // "building" or "street"
    int buildingno = 0;
    int targetbuildingtorun = -1;
    std::string tipebuildingtorun;
    Obj targetdoortorun;

    // Motion. Speeds are units a step.
    float movespdx = 0, movespdy = 0, movespdxtemp = 0, movespdytemp = 0, movespdselama = 0;
    float landpositiony = 0, fallspd = 0.04f;
    Vec2 bouncespd;
    float slowspd = 0, slowspdduration = -1;
    Obj objvoidsuck;

    // Fighters.
    int humanrange = 4;
    float soldierrange = 0;  // also a rider's distance and the depth at which a knight has left a gate
    float soldiershoottime = 0, soldiershoottimetemp = 0, soldierreloadtime = 0, soldierreloadtimetemp = 0;
    int horsetipe = 0;  // the look of its mount
    float horsehaltwait = 0;
    bool donesound = false, meonhugboss = false;

    // Flyers.
    std::string chopperfloatphase;
    float chopperfloatime = 0, wingsaurriderrange = 4;
    Obj summontarget;
    std::array<float, 2> wasphuntpos{};                                   // where on its target it aims, as shares
    float paraccrawlspdx = 0, paraccrawlspdy = 0, paraccrawlspdtime = 0;  // a dash

    // Allies. They also use the flyers' target, aim and dash.
    float armor = 0;               // percent
    int dodgechance = 0;           // percent
    float aspd = 0, aspdtemp = 0;  // seconds to the next attack, and between two
    bool onpallet = false;
    float paracposy = 0;  // its place beside the vorl
    float paracskillper = 0, paracskillpertemp = 0, paracoxodonaspd = 0;
    bool paraccount = false;
    float waspduration = 0;
    PART(mcattack);
    PART(mcblightfx);
    PART(mcdragon);

    bool tipeIsOneOf(std::initializer_list<std::string_view> kinds) const;
    bool behaviorIsOneOf(std::initializer_list<std::string_view> words) const;
    bool beingPulled() const { return behavior == "sucked" || behavior == "voidsucked"; }
    bool isCivilian() const { return tipe == "civilian"; }
    void humantimer();  // starts the step and keeps its handle
    void cekglower();
    void updatehpbar();
    void gofaceotherdirection();
    void face(std::string_view direction);
    void faceTowards(float x);

    // unithits.cpp
    bool megothit(int damage, const std::string& name);  // true when this hit killed it
    void megostumpyup(bool bounce);
    void donestumpy();
    void megettingsucked(Vec3 target, const std::string& kind);  // "sucked" or "voidsucked"
    void megofall(const std::string& kind);                      // "falling" or "fallingcool"
    void determinemyfall();
    void megotslowed();
    void resetslowed();
    void mezapskull(bool stomped);
    void zapme();
    void letGoOfBoss();

    // allies.cpp
    void kurangihpsummon(int delta);      // every change of an ally's hit points; below 0 hurts
    bool caritargetsekitar(bool serang);  // false when it finds nothing; the old target then stays
    void gotkicked();

    // civilians.cpp
    void megoidle();
    void megoscream();
    void megorun();
    void megorealrun();
    void megostumbled();
    void megowindow();
    void megosurprisewindow();
    void megoroof();
    void megosleep();
    void megoouttabuilding();
    void mintanearestbuildingtorun();
    void forgetRefuge();
    void omgmybuildingdestroyed();

    // soldiers.cpp
    void megoshoot();
    void megosoldierrun(bool cowardly);
    void megorunforward();
    void megowindowshoot();
    void megoroofshoot();
    void shootnow();

    // knights.cpp
    void meexitgate();
    void takeUpTheFight();  // outside the gate
    void duckknightrun();

    // flyers.cpp, wizards.cpp
    void goangellazerlaunchattack();
    void goangelblitzlaunchattack();
    void blinkattacklazer();
    void byeangellazer();
    void wizardcometh();
    void wizardbye();

private:
    void start() override;
    void entered(Object& other) override;
    void left(Object& other) override;
    bool queued(const std::string& call);
    void step();
    void regenerate();
    void glowertimer();
    void replay();
    void react(Word attacker);
    void die(const std::string& attacker);
    void leaveRemains(Vec3 at);
    void ram(Object& other);

    bool begun = false;
};

}  // namespace battle
