#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

struct Weapon;

// A weapon that rides the vorl and fires by itself: an ice shard, an elf, a gun, a laser.
// What differs by kind is its Weapon entry.
class iceshardscript : public Component {
public:
    std::string tipeku;
    float shardatk = 0;
    float shardspd = 0, shardspdtemp = 0;  // seconds to the next shot, and between two
    bool recheckstate = false;             // its last shot found no target
    float recheckper = 0;
    Obj mcaimthis;  // what it picked last
    Routine shardwait;

    // Guns.
    int ammo = 0, ammotemp = 0;
    float reloadtime = -1, reloadtimetemp = 0, replenishtime = 0, replenishtimetemp = 0;
    PART(mcgun);
    PART(mcpointshoot);

    int mepos = 0;               // a shard's place
    int healhp = 0, healmp = 0;  // an elf's gifts

    void gotimer(float spd, float atk, const std::string& tipe, int ammoe);  // arms it, also anew
    void stoparmament();
    bool shoot(bool realshoot = true);  // icecshardshoot with its own attack and kind

private:
    void enabled() override;
    void run();
    void shardtimer();

    const Weapon* armedAs = nullptr;
};

}  // namespace battle
