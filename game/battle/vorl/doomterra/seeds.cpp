// The six seeds: three wait to be eaten, three burst by themselves.
#include "game/battle/bosses/fight.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/vorl/doomterra/doomterra.h"
#include "game/battle/vorl/doomterra/lob.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/shots.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/battle/vorl/weapon.h"

namespace battle {

namespace {

using enum Doomterra::Mutation;

const Template fxseed{"fxseed"}, fxseedexploded{"fxseedexploded"};
const Template fxseedspike{"fxseedspike"}, fxseedblast{"fxseedblast"};
const Template fxseedlazer{"fxseedlazer"}, colliderhitseedlazer{"colliderhitseedlazer"};

enum Kind { heart, drop, burr, heartInDrop, bulb, star, kinds };
enum Sound { raySound = 63, popSound = 82, spikeSound = 83, blastSound = 84 };

constexpr int mostSeeds = 5;
constexpr float flightSeconds = 0.18f, lostBeyond = 3;

// 0 for the seeds that a boomerang drops without the mutation.
int ripeness() { return Played::mutationLevel(greenThumb) + 1; }

int damage(int base) { return base * ripeness() * battle->coins.damageFactor(); }

void heal(int amount) {
    battle->health.kurangihpvorl(amount);
    Health::sparkle("green");
}

void giveMana(int amount) {
    battle->skills.tambahivorlrage(amount);
    Health::sparkle("blue");
}

void createseedspike(Vec3 pos) {
    battle->sounds.channelthisaudio(spikeSound);
    for (int left = 5 * ripeness(); left > 0; --left) {
        const Vec3 from = pos + Vec3{Random::range(-150, 150) / 1000.f, Random::range(-150, 150) / 1000.f};
        const Vec3 to = pos + Vec3{Random::range(-175, 175) / 100.f, 0};
        hitcolliderscript& spike = lob(spawn(fxseedspike, pos), from, to);
        spike.dotoroad = Random::between(1, 3);
        spike.goturmoil(damage(20));
        spike.isfireball = "seedspike";
    }
}

void createseedlazer(Vec3 pos) {
    battle->sounds.channelthisaudio(blastSound);
    spawn(fxseedblast, pos).get<hitcolliderscript>().damage = damage(100);
}

void createseedlazertarget(Object& seed) {
    battle->sounds.channelthisaudio(raySound);
    for (int left = 4 * ripeness(); left > 0; --left) icecshardshoot(seed, damage(10), "seedlazer", true);
}

void fill(Weapon& ray) {
    ray.choice = 10;
    ray.fire = [](const Weapon::Shot& shot) {
        battle->shots.shootlazerfromhere(shot.from, shot.aim, shot.damage, fxseedlazer, colliderhitseedlazer);
        battle->effects.createseedlazerash(shot.aim);
    };
}
const Weapon::Entry entry{"seedlazer", fill};

using Seed = Doomterra::Seed;

void seeddonelaunch(hitcolliderscript& seed) {
    Seed& own = seed.own<Seed>();
    seed.spdx = seed.spdy = seed.gravity = 0;
    const bool waitsToBePickedUp = own.seedtipe == heart || own.seedtipe == drop || own.seedtipe == heartInDrop;
    if (!waitsToBePickedUp) {
        own.seedphase = Seed::bursting;
        seed.selama = 1;
        return;
    }
    seed.object.body().setSimulated(true);
    // Where the vorl does not walk on, the seed has to come to it.
    if (facesABoss() && BossRow::current().arena != BossRow::pallet) {
        own.seedphase = Seed::drifting;
        seed.selama = 99999;
    }
}

void tend(hitcolliderscript& seed) {
    seed.moveOn();
    Object& object = seed.object;
    const Seed& own = seed.own<Seed>();
    if (!Camera::view().contains(object.position().xy())) seed.selama = 0;  // it flies no further
    if (own.seedphase == Seed::drifting) object.moveBy(-0.01f, 0);
    if (own.seedphase == Seed::bursting) battle->march.takeAlong(object);  // one that bursts does so ahead
    if (own.seedphase == Seed::thrown && object.x() > View::fog()) {
        object.setX(View::fog() - 1);
        seed.selama = 0;
    }
    if (object.x() < View::left() - lostBeyond) object.destroy();
}

void land(hitcolliderscript& seed) {
    const Seed& own = seed.own<Seed>();
    if (own.seedphase == Seed::thrown) return seeddonelaunch(seed);
    if (own.seedphase != Seed::bursting) return;
    Doomterra::takeseed(seed.object);
    seed.object.destroy();
}

const AttackKind::Entry seedEntry{"seed", [](AttackKind& seed) {
                                      seed.step = tend;
                                      seed.edge = [](hitcolliderscript&) {};
                                      seed.end = land;
                                  }};

}  // namespace

void Doomterra::sow() {
    if (!Played::owns(greenThumb) || Played::mutation(greenThumb) < Random::between(0, 100)) return;
    std::erase_if(seedlist, [](const Obj& seed) { return !seed; });  // eaten, burst or left behind
    if (seedlist.size() < mostSeeds) spawnseed(theVorl().mcclawpoint->position(), true);
}

void Doomterra::spawnseed(Vec3 pos, bool fromvorl) {
    battle->sounds.channelthisaudio(popSound);
    const int kind = Random::below(kinds);
    const Vec3 way{(fromvorl ? Random::range(300, 600) : Random::below(100)) / 100.f,
                   Random::range(-200, 200) / 1000.f};
    Object& seed = spawn(fxseed, pos);
    seed.part("mc1")->setState(kind);
    hitcolliderscript& flight = lob(seed, pos, pos + way);
    flight.selama = flightSeconds;
    flight.own<Seed>().seedtipe = kind;
    flight.goseed();
    seedlist.add(seed);
}

void Doomterra::takeseed(Object& seed) {
    const int portions = std::max(ripeness(), 1);
    switch (seed.get<hitcolliderscript>().own<Seed>().seedtipe) {
        case heart: heal(200 * portions); break;
        case drop: giveMana(100 * portions); break;
        case heartInDrop:
            heal(100 * portions);
            giveMana(50 * ripeness());
            break;
        case burr: createseedspike(seed.position()); break;
        case bulb: createseedlazer(seed.position()); break;
        case star: createseedlazertarget(seed); break;
    }
    spawn(fxseedexploded, seed.position());
}

}  // namespace battle
