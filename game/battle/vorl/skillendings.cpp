#include "game/battle/vorl/skillendings.h"

#include "game/battle/effects/effects.h"

namespace battle {

void destroythisrocketsalvo(Object& rocket) {
    battle->effects.createexplosion(rocket.position());
    rocket.destroy();
}

void createanonamatksplash(Object& shot) { battle->effects.createexplosion(shot.position()); }
void createnebularrockexplosion(Vec3 at, int, bool, const std::string&, int) { battle->effects.createexplosion(at); }
void createballistacluster(Vec3 at, float) { battle->effects.createexplosion(at); }
void createclusterbombbomb(Vec3 at, float) { battle->effects.createexplosion(at); }
void createtopcannonexplosion(Vec3 at, int) { battle->effects.createexplosion(at); }
void createtopcannonlazer(Vec3, Vec3 to, int) { battle->effects.createexplosion(to); }
void createmoonspearsplash(Vec3 at, int) { battle->effects.createexplosion(at); }
void reachForHuman(Object&, std::string_view, Object& human) { human.destroy(); }

}  // namespace battle
