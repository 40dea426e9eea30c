#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Makes every shot that the city fires at the vorl and its allies; bulletscript flies it from there.
// Who fires what is in content/tables/bullets.yaml.
class EnemyFire : public Room {
public:
    // `obj` is the muzzle, `tipebullet` "soldier" or "building", `metipe` the kind among those.
    void shootbullet(Object& obj, int damage, int metipe, std::string_view tipebullet, Object& objbuilding);
    void createtntmissile();
    void createramcollider(Vec3 pos, int atk);
    void createwingsaurspikeattack(Vec3 pos);
    void shootangelmeteor(Object& obj);
    void plantchomperbite(Vec3 pos, int atk, int ke);
    void popplantbomb(Vec3 pos, int atk, int dir);
    void towersummonshootbomb(Vec3 pos, int damage);
    void launchknightbanzai(Vec3 pos);
};

}  // namespace battle
