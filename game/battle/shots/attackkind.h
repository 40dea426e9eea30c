#pragma once

#include "engine/engine.h"

#include <functional>

namespace battle {

class hitcolliderscript;

// One moment of an attack object: a contact, or a trail, for which `other` is the attack itself.
struct Impact {
    hitcolliderscript& attack;
    Object& other;
    Vec3 at;
    int number = 0;  // what the table writes behind the step's word
};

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

// What content/tables/attacks.yaml and impacts.yaml say about one value of `isfireball`.
struct AttackKind {
    static const AttackKind& named(const std::string& name);  // a plain blow when they know none

    std::string name;
    bool projectile = false, aimed = false, once = false, armament = false, lasting = false, skyborne = false;
    float trailEvery = 0;
    ImpactSteps trail, target, tower, road, lane, unit;
};

void hitBuilding(const hitcolliderscript& attack, Object& building);

}  // namespace battle
