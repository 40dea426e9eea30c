// The guns that ride on the vorl.
#include "game/battle/armaments/shooting.h"
#include "game/battle/effects/amount.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/vorl/shots.h"
#include "game/battle/vorl/targets.h"

namespace battle {
namespace {

using Shot = Armament::Shot;

const Template fxatkpopperspike{"fxatkpopperspike"}, mcomegacannon{"mcomegacannon"}, fxdx02bullet{"fxdx02bullet"},
    fxdx03wave{"fxdx03wave"}, mcballistabullet{"mcballistabullet"}, mcballistacluster{"mcballistacluster"},
    fxballistaclusterexplosion{"fxballistaclusterexplosion"}, mcsunobelisklazer{"mcsunobelisklazer"},
    fxsunobelisklazercollider{"fxsunobelisklazercollider"};

constexpr int silent = -1, popSound = 75, shellSound = 20, laserSound = 6, screechSound = 144, twangSound = 71;
constexpr float shotSpeed = 0.15f;

void turret(Armament& kind, int sound, void (*fire)(const Shot&)) {
    kind.turns = false;
    kind.idle = armamentscript::search;
    kind.attackState = 1;
    kind.sound = sound;
    kind.fire = fire;
}

void popper(Armament& kind) {
    turret(kind, popSound,
           [](const Shot& shot) { turned(fxatkpopperspike, shot, shotSpeed).godactylstone(shot.damage); });
    kind.turns = true;
}

void screech(const Shot& shot) { turned(fxdx03wave, shot, shotSpeed).goscreeching(shot.damage); }

// The first crackle switches the beam on; of the others every second hits again.
void zap(const Shot& shot) {
    armamentscript& self = shot.self;
    Collider& beam = self.fxatkhit->collider();
    if (self.fxatkbase->activeSelf()) {
        self.hum(battle->sounds.soundbgmpetteslacoil);
        beam.setEnabled(!beam.enabled());
    } else {
        for (const Obj& part : {self.fxatkbase, self.fxatkcanvas, self.fxatkhit}) part->show();
        self.fxatkhit->get<hitcolliderscript>().damage = shot.exact;
        beam.setEnabled(true);
    }
    const float angle = askangle(self.fxatkhit->position(), shot.aim);
    for (const Obj& part : {self.fxatkcanvas, self.fxatkhit}) part->setRotation(angle);
}

void coil(Armament& kind) {
    turret(kind, silent, zap);
    kind.bobs = true;
    kind.tidy = [](armamentscript& self) {
        for (const Obj& part : {self.fxatkbase, self.fxatkcanvas, self.fxatkhit}) part->hide();
    };
}

// Its body carries the shell, so no flight ends one that misses the street.
void lobShell(const Shot& shot) {
    Object& shell = spawn(mcomegacannon, shot.from);
    shell.body().velocity = {shot.self.summontarget->x() - shot.from.x - 0.5f + battle->march.rideSpeed(), 2};
    auto& attack = shell.get<hitcolliderscript>();
    attack.dotoroad = nearestLane;
    attack.goomegacannon(shot.damage);
    attack.every(0.1f, [&shell] {
        if (shell.y() < View::bottom() - 1) shell.destroy();
    });
}

// The whole gun swivels on its stand, and each muzzle fires the way that it then points. It is mirrored towards the
// left, or it would hang upside down.
void volley(const Shot& shot, const Template& kind, void (hitcolliderscript::*launch)(int)) {
    armamentscript& self = shot.self;
    const bool leftwards = shot.aim.x < self.object.x();
    self.object.setScaleX(leftwards ? -1 : 1);
    self.object.setRotation(askangle(self.object.position(), shot.aim) + (leftwards ? 180 : 0));
    self.object.part("mcstand")->setLocalRotation(self.object.localRotation() * (leftwards ? 1 : -1));
    for (const Obj& muzzle : self.mcmouthlist) {
        const Shot one{self, self.mcgun->position(), muzzle->position(), shot.exact, shot.damage};
        (turned(kind, one, shotSpeed).*launch)(shot.damage);
    }
}

void chatter(const Shot& shot) { volley(shot, fxdx02bullet, &hitcolliderscript::godx02bullet); }
void looseBolt(const Shot& shot) { volley(shot, mcballistabullet, &hitcolliderscript::goballistabullet); }

void createballistacluster(const Impact& impact) {
    const Vec3 pos = impact.at;
    constexpr int bombs = 5;
    const int damage = ceilwhole(impact.attack.wholeDamage() * battle->coins.damageFactor());
    for (int i = 0; i < bombs; ++i) {
        const Vec3 from = pos + Vec3{thousandths(-50, 49), thousandths(-150, 149)};
        const Arc arc = Targets::itungarcmovement(from, pos + Vec3{hundredths(-50, 49), hundredths(50, 99)});
        auto& bomb = spawn(mcballistacluster, pos).get<hitcolliderscript>();
        bomb.spdx = arc.spdx;
        bomb.spdy = arc.spdy;
        bomb.dotoroad = Random::between(1, nearestLane);
        bomb.goclusterbomb(damage);
    }
}

void createclusterbombbomb(const Impact& impact) {
    spawn(fxballistaclusterexplosion, impact.at).get<hitcolliderscript>().damage = impact.attack.wholeDamage();
}

const AttackSteps words{{"createballistacluster", createballistacluster},
                        {"createclusterbombbomb", createclusterbombbomb}};

void chainSunbeams(const Shot& shot) {
    constexpr int beams = 3;
    Vec3 from = shot.from, to = shot.aim;
    for (int beam = 1;; ++beam) {
        battle->shots.shootlazerfromhere(from, to, shot.damage, mcsunobelisklazer, fxsunobelisklazercollider);
        if (beam == beams) return;
        const List<Obj> near = battle->targets.mintatargetzap(to, 1);
        if (near.empty()) return;
        from = std::exchange(to, Targets::mintarandompos(*Random::pick(near)));
    }
}

const Armament::Entry entries[]{
    {Armament::popper, popper},
    {Armament::coil, coil},
    {Armament::cannon, [](Armament& kind) { turret(kind, shellSound, lobShell); }},
    {Armament::chatterGun, [](Armament& kind) { turret(kind, laserSound, chatter); }},
    {Armament::screecher, [](Armament& kind) { turret(kind, screechSound, screech); }},
    {Armament::ballista, [](Armament& kind) { turret(kind, twangSound, looseBolt); }},
    {Armament::sunObelisk, [](Armament& kind) { turret(kind, laserSound, chainSunbeams); }}};

}  // namespace

}  // namespace battle
