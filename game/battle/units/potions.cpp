#include "game/battle/units/potions.h"

#include "game/battle/loop/coins.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/drops.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/splashscript.h"

#include <utility>

namespace battle {

using state::splashscript;

namespace {

const Template fxkestro{"fxkestro"}, fxhadoken{"fxhadoken"}, fxhadokensplash{"fxhadokensplash"},
    fxfireground{"fxfireground"}, fxfrostbite{"fxfrostbite"};

constexpr int potionSound = 87;

float fireballDamage() { return battle->kinds.fireballdamage; }

struct Hadoken {
    float posawalx = 0;  // where its beam begins
    bool donesound = false;
};

void flyHadoken(hitcolliderscript& ball) {
    ball.moveOn();
    Hadoken& own = ball.own<Hadoken>();
    const float x = ball.object.x();
    if (ball.mc1) ball.mc1->setScaleX((x - own.posawalx) * 9.5f);
    if (x - ball.spdx >= View::left() && !std::exchange(own.donesound, true)) battle->sounds.channelthisaudio(6);
    if (x >= View::right()) ball.object.destroy();
}
const AttackKind::Entry hadokenEntry{"hadoken", [](AttackKind& ball) { ball.step = flyHadoken; }};

void createhadokensplash(const Impact& impact) {
    spawn(fxhadokensplash, impact.attack.object.position()).get<hitcolliderscript>().damage = impact.attack.damage;
}
const AttackSteps words{{"createhadokensplash", createhadokensplash}};

}  // namespace

void Potions::createcoin(Object& obje) {
    ++splashscript::progress.vorlstatsofdestruction[3];
    labbuildingpos = obje;
    sourcePlace = obje.position();
    battle->coins.launch(obje.position());
    battle->sounds.channelthisaudio(55);
    for (int secret = 23; secret <= 26; ++secret) battle->feats.addsecret(secret, 1);
}

// A pooled laboratory may be gone, or stand somewhere else by now.
bool Potions::sourceRemains() const {
    return labbuildingpos && labbuildingpos->active() && std::abs(labbuildingpos->x() - sourcePlace.x) < 1;
}

Vec3 Potions::source() const {
    if (sourceRemains()) return labbuildingpos->position();
    const Obj& coin = battle->coins.mccoinfocus;
    return coin ? Vec3{coin->x(), coin->y()} : Vec3{View::centre(), View::middle()};
}

void Potions::pour(int count, const std::string& tipee, int heale) {
    if (sourceRemains()) return battle->drops.createwatervapor(*labbuildingpos, count, tipee, heale);
    for (int i = 0; i < count; ++i) battle->drops.createwatervaporsolo(tipee, source(), heale);
}

void Potions::createhealpowerup(int tipe) {
    const int count = tipe == Coins::bothVapours ? 5 : 10;
    if (tipe == Coins::healthVapour || tipe == Coins::bothVapours)
        pour(count, "hp", ceilwhole(battle->health.vorlhptemp / count));
    if (tipe == Coins::rageVapour || tipe == Coins::bothVapours)
        pour(count, "mp", ceilwhole(battle->skills.vorlragetemp / count));
}

void Potions::createsinglepotion(int ke, int jumlahe, Object& mcgun) {
    battle->sounds.channelthisaudio(potionSound);
    battle->drops.createwatervaporsolo(ke == 1 ? "exppet" : "mutationpet", mcgun.position(), jumlahe);
}

void Potions::createkestro() {
    battle->sounds.channelthisaudio(77);
    const Vec3 vorl = battle->mcvorl->position();
    spawn(fxkestro, {source().x, vorl.y, vorl.z}).get<hitcolliderscript>().damage = 3 * fireballDamage();
}

void Potions::createhadoken() {
    const float lowest = View::ground() + 1;
    const int count = ceilwhole((View::top() - 1 - lowest) * 2);
    for (int i = 0; i < count; ++i) {
        Object& ball = spawn(fxhadoken, {View::left() - 1 - 0.5f * (i + 1), lowest + 0.5f * i});
        hitcolliderscript& attack = ball.get<hitcolliderscript>();
        attack.spdx = 0.15f;
        attack.own<Hadoken>().posawalx = ball.x();
        attack.gohadoken(ceilwhole(fireballDamage()));
    }
}

void Potions::createfiregroundpowerup(int coin) {
    const bool fire = coin == Coins::fireGround;
    if (!fire && coin != Coins::frostGround) return;
    battle->sounds.channelthisaudio(fire ? 30 : 161);
    constexpr float tileWidth = 1.6f;
    const Vec3 vorl = battle->mcvorl->position();
    const int count = ceilwhole((std::min(View::right(), View::fog()) - vorl.x) / tileWidth);
    for (int i = 0; i < count; ++i) {
        auto& tile = spawn(fire ? fxfireground : fxfrostbite, vorl + Vec3{tileWidth * i, 0}).get<hitcolliderscript>();
        if (fire) tile.burndamage = ceilwhole(fireballDamage() * 0.25f);
        tile.gopowerupdamager();
    }
}

void Potions::govorlgottagofast() {
    battle->sounds.channelthisaudio(159);
    theVorl().mcparent->animator().speed = 2;
    Moves::current().repaced();
}

}  // namespace battle
