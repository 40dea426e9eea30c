// The effects of attacks and of enemy shots, in flight and where they land.
#include "game/battle/effects/effectcues.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/vorl/played.h"

namespace battle {

namespace rows {
EFFECT_ROW(createfireballexplosion);
EFFECT_ROW(createomegacannonexplosion);
EFFECT_ROW(createacidblobsplash);
EFFECT_ROW(createacidblobdrop);
EFFECT_ROW(createashfiresplash);
EFFECT_ROW(createezeratksplash);
EFFECT_ROW(createezeratkobelisksplash);
EFFECT_ROW(clawashverti);
EFFECT_ROW(clawasharc);
EFFECT_ROW(clawasharcstay);
EFFECT_ROW(clawashzrexfire);
EFFECT_ROW(createclawash);
EFFECT_ROW(createrocketsalvosmoke);
EFFECT_ROW(creataefireballfire);
EFFECT_ROW(createfirebalring);
EFFECT_ROW(createfirebalchain);
EFFECT_ROW(createfirebalthorn);
EFFECT_ROW(createcatapultexplosion);
EFFECT_ROW(createslashalienshadow);
EFFECT_ROW(createufostomp);
}  // namespace rows

PLAIN_EFFECT(createlazerdissipates);
PLAIN_EFFECT(createblockedattack);
PLAIN_EFFECT(createiceshardzapashsolo);
PLAIN_EFFECT(createseedlazerash);
PLAIN_EFFECT(createtopcannonsmokelaunch);
PLAIN_EFFECT(createtopcannonsmoke);
PLAIN_EFFECT(createboss3atksplash);
PLAIN_EFFECT(createimpenebtrable);
PLAIN_EFFECT(creategoliathlaunch);

namespace {

const Template mcboss1missiledust{"mcboss1missiledust"};

// The splash goes on with the damage and the burn of the attack that made it.
void splashFrom(const Object& attack, const Effect& splash, int pick = -1) {
    const auto inherit = [&from = attack.get<hitcolliderscript>()](Object& copy) {
        hitcolliderscript& to = copy.get<hitcolliderscript>();
        to.damage = from.damage;
        to.burndamage = from.burndamage;
    };
    splash.play(attack.position(), {.pick = pick, .each = inherit});
}

struct BulletSparks {
    List<Word> names;
    Effect effect;
    int jum;
};

List<BulletSparks> readBulletSparks() {
    List<BulletSparks> all;
    for (const Data row : Content::table("bullets")["sparks"]) {
        all.add({{}, Effect::named(row["effect"].text()), row["jum"].whole(1)});
        for (const Data name : row["names"]) all.back().names.add(name.text());
    }
    return all;
}

}  // namespace

void Effects::createfireballexplosion(Vec3 at, int damage) {
    rows::createfireballexplosion.play(at, dealing(damage == -1 ? ceilwhole(battle->kinds.fireballdamage) : damage));
}

void Effects::createomegacannonexplosion(Vec3 at, int damage) {
    rows::createomegacannonexplosion.play(at, dealing(damage));
}

void Effects::createacidblobsplash(Object& attack) {
    splashFrom(attack, rows::createacidblobsplash, Played::skin());
    attack.destroy();
}

void Effects::createacidblobdrop(Vec3 at) { rows::createacidblobdrop.play(at, {.pick = Played::skin()}); }

void Effects::createashfiresplash(Object& attack) { splashFrom(attack, rows::createashfiresplash); }

void Effects::createezeratksplash(Object& attack) {
    constexpr float armsLength = 2.4f;  // nearer, it would lie on his faces
    rows::createezeratksplash.play(attack.position(), {.each = [&](Object& splash) {
                                       splash.setState(attack.state() == 0 ? 0 : 1);
                                       const bool near = attack.x() - battle->mcvorl->x() < armsLength;
                                       if (near) passBehindFaces(splash);
                                   }});
}

void Effects::createezeratkobelisksplash(Object& attack) { rows::createezeratkobelisksplash.play(attack.position()); }

void Effects::createclawash(Vec3 at, std::string_view style) {
    if (style == "verti") rows::clawashverti.play(at);
    else if (style == "arc") rows::clawasharc.play(at);
    else if (style == "arcstay") rows::clawasharcstay.play(at);
    else if (style == "zrexfire") rows::clawashzrexfire.play(at);
    else rows::createclawash.play(at);
}

void Effects::createrocketsalvosmoke(Vec3 at, Vec3 target) {
    rows::createrocketsalvosmoke.play(at, {.target = target});
}

void Effects::creataefireballfire(Vec3 start, Vec3 target) {
    rows::creataefireballfire.play(start, {.target = target});
}

void Effects::createfirebalring(Vec3 at, float degrees) { rows::createfirebalring.play(at, turnedTo(degrees)); }

void Effects::createfirebalchain(Vec3 at, float degrees) { rows::createfirebalchain.play(at, turnedTo(degrees)); }

void Effects::createfirebalthorn(Vec3 at, float degrees) { rows::createfirebalthorn.play(at, turnedTo(degrees)); }

void Effects::createboss1missiledusthere(Vec3 pos, bool alongTheGround) {
    const int wide = alongTheGround ? 700 : 100, lowest = alongTheGround ? 0 : -100;
    const Vec3 offset{Random::range(-wide, wide) / 1000.f, Random::range(lowest, lowest + 200) / 1000.f};
    spawn(mcboss1missiledust, pos + offset).setState(Random::below(2));
}

void Effects::createcatapultexplosion(Vec3 at, int damage) {
    rows::createcatapultexplosion.play(at,
                                       {.each = [damage](Object& copy) { copy.get<bulletscript>().damage = damage; }});
}

void Effects::createbulletsparkshere(Vec3 at, Object& bullet) {
    static const List<BulletSparks> byName = readBulletSparks();
    for (const BulletSparks& sparks : byName)
        if (std::ranges::any_of(sparks.names, [&](Word name) { return bullet.nameHas(name); }))
            return sparks.effect.play(at, {.jum = sparks.jum});
}

void Effects::createslashalienshadow(Vec3 at, Object& source) {
    rows::createslashalienshadow.play(at, turnedTo(source.rotation()));
}

void Effects::createufostomp(Vec3 at, int atk) {
    at.y = battle->mcvorl->y() - 0.5f;
    createrockturmoil(at, 5);
    const int damage = ceilwhole(atk * battle->coins.damageFactor());
    int direction = 1;
    const auto sendOut = [&](Object& wave) {
        wave.setScaleX(wave.scale().x * -direction);
        wave.get<hitcolliderscript>().gogroundstomptimer(damage, 0.25f, direction);
        direction = -direction;
    };
    rows::createufostomp.play(at, {.each = sendOut});
}

}  // namespace battle
