#pragma once

#include "engine/engine.h"

#include <functional>

namespace battle {

class hitcolliderscript;
class humanscript;

// One moment of an attack object: a contact, or a trail, for which `other` is the attack itself.
struct Impact {
    hitcolliderscript& attack;
    Object& other;
    Vec3 at;
    int number = 0;  // what the table writes behind the step's word
};

// The words that the attacks and impacts tables may use, besides the rows of the effects table. What only one vorl
// or boss needs it enters from its own file:
//     const AttackSteps words{{"boomerangbudget", [](const Impact& impact) { ... }}};
using AttackSteps = Behaviours<const Impact>;

// A list of steps from the attacks or impacts table.
class ImpactSteps {
public:
    using Step = std::function<void(const Impact&)>;

    ImpactSteps() = default;
    explicit ImpactSteps(Data list, Check* check = nullptr);
    explicit operator bool() const { return !steps.empty(); }
    // Goes on after a step has removed the attack: a splash still needs its place and damage.
    void run(hitcolliderscript& attack, Object& other) const;

private:
    static Step named(const std::string& word);  // empty when unknown
    List<std::pair<Step, int>> steps;
};

// One value of `isfireball`: what content/tables/attacks.yaml and impacts.yaml say about it, and what it does in its
// own way. That it enters from its own file; whatever it leaves out is as described here.
struct AttackKind {
    static const AttackKind& named(const std::string& name);  // a plain blow when they know none

    std::string name;
    bool projectile = false, aimed = false, once = false, armament = false, lasting = false, skyborne = false,
         piercing = false, overhead = false;
    float trailEvery = 0;
    ImpactSteps trail, target, tower, road, lane, unit;

    using Step = void (*)(hitcolliderscript&);
    static void moveOn(hitcolliderscript& attack);
    static void remove(hitcolliderscript& attack);
    Step step = moveOn;  // each step of its flight
    Step edge = remove;  // it has left the screen
    Step end = nullptr;  // its time is up; else straight flight goes on, and any other is over
    bool (*seize)(hitcolliderscript&, humanscript&) = nullptr;  // true: it takes that person along, unhurt

    // At file level: const AttackKind::Entry entry{"boomerang", fill};
    struct Entry {
        Entry(const char* name, void (*fill)(AttackKind&), Entries::Place place = Entries::Place::current());
    };
};

void hitBuilding(const hitcolliderscript& attack, Object& building);

}  // namespace battle
