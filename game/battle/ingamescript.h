#pragma once

#include "engine/engine.h"

namespace battle {

class Attacks;
class BossBar;
class BossDefeat;
class BossFight;
class BossSteps;
class Checkpoints;
class Cinema;
class Coins;
class Countdowns;
class Crowd;
class Deaths;
class Drops;
class Effects;
class EnemyFire;
class Feats;
class Health;
class HelpPages;
class Holds;
class Hud;
class Keys;
class Kinds;
class Lands;
class Layouts;
class Lists;
class March;
class Pause;
class Pools;
class Potions;
class Presses;
class Puzzle;
class RageSky;
class Ruins;
class Score;
class Setup;
class Shots;
class Skills;
class Sounds;
class StageEnd;
class Stats;
class Story;
class Street;
class Strikes;
class Targets;
class Tick;
class Traffic;
class Tutorial;
class Vehicles;
class View;
class Volleys;
class VorlSpawn;
class Walking;
class Waves;

// The battle: what is where. Each room owns its fields; others read them here. The list holds what all
// vorls and bosses share, and is closed: what one of them has for itself is reached by room<T>().
class ingamescript : public Component {
    Rooms rooms;

public:
    ingamescript();

    // Nearly every step asks for these.
    FIELD(bool, gamepause);
    FIELD(bool, cinematicmode);
    Obj mcvorl;

    Setup& setup;
    Lists& lists;
    Kinds& kinds;
    Layouts& layouts;
    Stats& stats;
    Pools& pools;
    Lands& lands;
    Street& street;
    VorlSpawn& vorlspawn;
    Tick& tick;
    March& march;
    View& view;
    Coins& coins;
    Countdowns& countdowns;
    BossSteps& bosssteps;
    Presses& presses;
    Keys& keys;
    Health& health;
    Walking& walking;
    Score& score;
    RageSky& ragesky;
    Hud& hud;
    Pause& pause;
    Sounds& sounds;
    Story& story;
    Cinema& cinema;
    Tutorial& tutorial;
    HelpPages& helppages;
    Checkpoints& checkpoints;
    StageEnd& stageend;
    Feats& feats;
    Ruins& ruins;
    Vehicles& vehicles;
    Traffic& traffic;
    Crowd& crowd;
    Deaths& deaths;
    EnemyFire& enemyfire;
    Waves& waves;
    Drops& drops;
    Potions& potions;
    Effects& effects;
    Skills& skills;
    Targets& targets;
    Volleys& volleys;
    Holds& holds;
    Attacks& attacks;
    Strikes& strikes;
    Shots& shots;
    BossFight& fight;
    BossBar& bossbar;
    BossDefeat& defeat;
    Puzzle& puzzle;

private:
    void awake() override;
    void start() override;
    void update() override;
    void quitting() override;
};

// The battle that is being fought; empty in every other scene.
inline Ref<ingamescript> battle;

// A vorl's, boss's or mode's own component on "MADER", which its scene file puts there.
template <class T>
T& room() {
    return battle->object.get<T>();
}

}  // namespace battle
