#pragma once

#include "game/battle/vorl/played.h"

namespace battle {

class Stats;
class buildingscript;

// What one vorl does in its own way. The battle's rooms call the entry of the vorl that is played; a
// vorl fills its entry from its own file, and whatever it leaves out does nothing.
struct Moves {
    using Action = std::function<void()>;
    static void nothing() {}

    // At the set-up. What it adds to its base health and rage, and what its two attacks do and cost; then, once it
    // stands in the street, what it carries.
    std::function<void(Stats& stats, float& hp, float& rage)> addStats = [](Stats&, float&, float&) {};
    Action equip = nothing;

    // For the den's lab, which needs it of every vorl: what its mutations add to health and rage, and the four values
    // that only this vorl has. The lines of tables/statspanel name them.
    using LabStats = std::array<float, 6>;
    std::function<LabStats()> labStats;
    // For the skin shop, which names what a skin adds in a second: how often its value counts in one.
    std::function<float(int skin)> skinRate = [](int) { return 1.f; };

    bool brawls = false;  // it strikes with the primary press and shoots with the secondary
    std::function<void(Vec3 pos, int cost)> ranged = [](Vec3, int) {};
    std::function<bool()> takeShot = [] { return true; };  // whether a press has ammunition
    std::function<void(float damage)> melee = [](float) {};
    std::function<void(Vec3 pos)> special = [](Vec3) {
    };  // the press that is no attack: swap, spawn, heal, frenzy, obelisk
    Action specialDone = nothing;
    bool bothCostRage = false;    // its shots need no ammunition and draw on what its blows need
    bool shootsWithBoth = false;  // and has no special
    bool holdsSpecial = false;    // which goes on for as long as it is held
    bool doubleTaps = false;      // on a phone, a second tap adds the special to the shot
    bool touchesAhead = false;    // on a phone, the special is a touch within reach ahead of it, not on itself

    struct Skill {
        Action use = nothing;
        std::function<bool()> gate = [] { return true; };
        std::function<float()> timeLeft = [] { return -1.f; };  // for the button's ring
        std::function<bool()> free = [] { return false; };
    };
    std::array<Skill, 5> skills;

    // In percent. A discount lowers the price; a saving only what is spent, once the whole price is in hand.
    std::function<float()> shotDiscount = [] { return 0.f; };
    std::function<float()> skillDiscount = [] { return 0.f; };
    std::function<float()> skillSaving = [] { return 0.f; };

    bool ridesTheDeck = true;  // else it flies or runs along where the pallet would be

    Action armPassives = nothing;
    std::function<float()> rageRegen = [] { return 0.f; };  // a second; decorations and armaments come on top
    std::function<float()> healthRegen = [] { return 0.f; };
    std::function<bool()> regainsRage = [] { return true; };
    std::function<void(int points)> scored = [](int) {};
    Action eachSecond = nothing;
    std::function<void(float change, float gained)> rageChanged = [](float, float) {};
    std::function<void(int change)> healthChanged = [](int) {};
    std::function<float(bool claw)> healPerHit = [](bool) { return 0.f; };  // on a building, by claw or laser
    int resurrectionSkin = -1;                                              // wakes it once in a battle
    int deathCry = 0;
    std::function<void(Object& corpse)> dressCorpse = [](Object&) {};  // in more than its skin

    // What its blows leave on a wall, and what it gets from what falls.
    enum class Imprint { none, dent, scratch, scorch, hole };
    Imprint clawMark = Imprint::dent, shotMark = Imprint::hole;
    std::function<void(Vec3 point)> clawed = [](Vec3) {};
    std::function<bool()> fireSpreads = [] { return false; };  // what burns throws fireballs
    bool burnsAndFreezes = false;  // what is both goes on showing the one when the other ends
    std::function<void(buildingscript& ruin, bool ghost)> razed = [](buildingscript&, bool) {};
    std::function<void(Object& unit, const std::string& tipe, bool gilded)> killed = [](Object&, const std::string&,
                                                                                        bool) {};
    std::function<float()> slows = [] { return 0.f; };  // seconds, for whom a blow of tables/unitblows slows
    Action swallowed = nothing;                         // a person drawn in has reached its mouth

    std::function<float()> shotBonus = [] { return 0.f; };  // a share, for its mounted weapons and its allies' guns
    std::function<float()> allyRegen = [] { return 0.f; };  // a further share of an ally's hit points
    std::function<Obj(Object& pickup)> attracts = [](Object&) { return Obj(); };   // where it flies, if not to the body
    std::function<bool(Object& pickup)> collects = [](Object&) { return false; };  // true: it has taken that

    Action repaced = nothing;  // the coin of speed has set the pace of its clips

    bool idleFace = true;  // its head looks about and gapes by itself
    bool gapes = true;     // else it only looks about
    Action chomp;          // in place of the usual one of its head

    std::optional<Vec2> bigFace;  // its middle, from its body point; who flies at it is drawn round its rim
    float faceHeight = 1;         // over its head's origin, where a found key waits
    float wordsBehind = 2.6f;     // its balloon beside a boss, whose face it must not hide

    struct {
        float lowest = -0.6f, height = 1.2f;
    } target;  // where enemies aim, from its body point

    // An enemy shot touches it.
    enum class Outcome { hit, reflect, misses, impenetrable };
    std::function<Outcome(const Object& shot, int damage)> meetShot = [](const Object&, int) { return Outcome::hit; };
    std::function<float()> armour = [] { return 0.f; };  // percent that comes and goes during a battle
    std::function<bool(Object& shot)> absorbs = [](Object&) { return false; };  // true: that hit costs no health

    Action channel = nothing;                            // each tick: what its held skills do meanwhile
    Action clock = nothing;                              // its timed skills, each pass of the skill clock
    std::function<void(int slot)> endHold = [](int) {};  // a skill's pose has run out
    Action reset = nothing;                              // every skill ends at once
    Action died = nothing;                               // what it has cast ends with it
    Action bossFalls = nothing;                          // a boss is dying before it
    Action silence = nothing;                            // its looping sounds stop

    static const Moves& of(int vorl);
    static const Moves& current();
    static bool buildingInSight();  // the gate of skills that need something to aim at

    // At file level: const Moves::Entry entry{Vorl::azurath, fill};
    struct Entry {
        Entry(int vorl, void (*fill)(Moves&), Entries::Place place = Entries::Place::current());
    };
};

}  // namespace battle
