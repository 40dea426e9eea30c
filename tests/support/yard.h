#pragma once

#include "game/battle/cityobjects/buildingscript.h"
#include "tests/support/smallbattle.h"

namespace tests {

// A battle in which the vorl stands still, unhurt, in an emptied street: for watching one thing at a time.
class Yard : public SmallBattle {
public:
    explicit Yard(int stage = 0, int vorl = 0, const std::string& prepare = "");

    battle::buildingscript& building(int kind, float aheadOfVorl);
    battle::buildingscript& buildingOfALand(int kind, float aheadOfVorl);  // brought here with its people
    battle::buildingscript& machine(int unitKind, float aheadOfVorl);
    static void clear();

    float damageTaken = 0;  // what the vorl would have lost so far
};

// Tells what has come into the world since it was made.
class Litter {
public:
    Litter();
    // The names of what is still there, but for passers-by and what the vorl may yet pick up.
    std::string left() const;

private:
    uint64_t newestBefore;
};

// A blow of an attack of that name.
void strike(battle::buildingscript& target, int damage, const std::string& attacker = "test", int burn = -1);

}  // namespace tests
