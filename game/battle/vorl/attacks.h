#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The vorl's two plain attacks: their prices, their damage and the marks they leave on buildings.
// The blows themselves are the business of the vorl's Moves.
class Attacks : public Room {
public:
    void vorlgorangedattack(Vec3 pos);
    void vorlgomeleeattack();
    void createclaweffect(Object& obj, const std::string& tipe);  // "claw" or "lazer"

    float attackDamage(float base) const;  // with the armaments' bonuses and the double-damage coin
    void spend(int cost);

private:
    void imprint(Object& building, bool claw);
    void healFromHit(bool claw);
};

}  // namespace battle
