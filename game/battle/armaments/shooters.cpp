// The free companions that shoot: rexlings, sandworms and the red dactyl.
#include "game/battle/armaments/shooting.h"

namespace battle {
namespace {

using Shot = Armament::Shot;

const Template fxzrexatk{"fxzrexatk"}, fxzrexblobatk{"fxzrexblobatk"}, fxzrexfireatk{"fxzrexfireatk"},
    fxzrexlazeratk{"fxzrexlazeratk"}, fxdactylrock{"fxdactylrock"}, fxmongoliskfire{"fxmongoliskfire"},
    fxmongoliskstun{"fxmongoliskstun"};

constexpr int flameSound = 68, spitSound = 75, coughSound = 25, laserSound = 6, dropSound = 85;

void spits(Armament& kind, int sound, void (*fire)(const Shot&)) {
    kind.group = Armament::Group::walking;
    kind.idle = kind.wandering = armamentscript::search;
    kind.attackState = 3;
    kind.sound = sound;
    kind.fire = fire;
}

void fireArc(const Shot& shot) { mirrored(fxzrexatk, shot, 0.1f).gozrexfirearc(shot.damage); }
void fireball(const Shot& shot) { mirrored(fxzrexfireatk, shot, 0.1f).gozrexfireball(shot.damage); }
void bolt(const Shot& shot) { turned(fxzrexlazeratk, shot, 0.2f).gozrexlazer(shot.damage); }
void burningGob(const Shot& shot) { mirrored(fxmongoliskfire, shot, 0.1f).gomongoliskfire(shot.damage); }
void stunningGob(const Shot& shot) { mirrored(fxmongoliskstun, shot, 0.1f).gomongoliskstun(shot.damage); }

void blobs(const Shot& shot) {
    for (const float higher : {0.f, 0.2f, -0.2f}) {
        Shot one = shot;
        one.aim.y += higher;
        mirrored(fxzrexblobatk, one, 0.1f).gozrexblob(shot.damage);
    }
}

void redDactyl(Armament& kind) {
    kind.group = Armament::Group::flying;
    kind.height = Armament::Height::level;
    kind.bobs = true;
    kind.idle = kind.wandering = armamentscript::search;
    kind.attackState = 1;
    kind.sound = dropSound;
    kind.fire = [](const Shot& shot) { mirrored(fxdactylrock, shot, 0.15f).godactylstone(shot.damage); };
}

const Armament::Entry entries[]{{Armament::redRexling, [](Armament& kind) { spits(kind, flameSound, fireArc); }},
                                {Armament::greenRexling, [](Armament& kind) { spits(kind, spitSound, blobs); }},
                                {Armament::blueRexling, [](Armament& kind) { spits(kind, coughSound, fireball); }},
                                {Armament::blackRexling, [](Armament& kind) { spits(kind, laserSound, bolt); }},
                                {Armament::redSandworm, [](Armament& kind) { spits(kind, spitSound, burningGob); }},
                                {Armament::greenSandworm, [](Armament& kind) { spits(kind, coughSound, stunningGob); }},
                                {Armament::redDactyl, redDactyl}};

}  // namespace
}  // namespace battle
