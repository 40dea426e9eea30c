#include "game/battle/shots/enemyfire.h"

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effect.h"
#include "game/battle/loop/angles.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/flight.h"

namespace battle {
namespace {

const Template mctntmissile{"mctntmissile"};
const Template fxramcollider{"fxramcollider"};
const Template fxbullet11{"fxbullet11"};
const Template fxangelmeteor{"fxangelmeteor"};
const Template fxspinosauratk{"fxspinosauratk"};
const Template fxchomperatk{"fxchomperatk"};
const Template fxchomperatk2{"fxchomperatk2"};
const Template fxflyingplantbomb{"fxflyingplantbomb"};
const Template mcboss2missilefunnel{"mcboss2missilefunnel"};
const Effect wizzap{"wizzap"};
const Effect banzaiKnight{"launchknightbanzai"};

// A row of the bullets table.
struct Gun {
    explicit Gun(Data row)
        : kinds(row["kinds"].wholes()),
          copy(Template::named(row["copy"].text())),
          atAlly(Template::named(row["atally"].text())),
          flash(Effect::named(row["flash"].text())),
          from(row["from"].text()),
          aim(row["aim"].text()),
          sound(row["sound"].whole(-1)),
          looks(row["looks"].whole()),
          speed(row["speed"].number()),
          beam(row["beam"].number()),
          turned(row["turned"].flag(true)),
          lobbed(row["lobbed"].flag()) {}

    List<int> kinds;
    Template copy, atAlly;
    Effect flash;
    std::string from, aim;
    int sound, looks;
    float speed, beam;
    bool turned, lobbed;
};

List<Gun> readGuns(std::string_view shooters) {
    List<Gun> guns;
    for (const Data row : Content::table("bullets")[shooters]) guns.add(Gun(row));
    return guns;
}

const Gun* gunOf(std::string_view shooters, int kind) {
    static const List<Gun> ofSoldiers = readGuns("soldier"), ofBuildings = readGuns("building");
    for (const Gun& gun : shooters == "building" ? ofBuildings : ofSoldiers)
        if (gun.kinds.contains(kind)) return &gun;
    return nullptr;
}

Vec3 aimPoint(const Gun& gun, const Object& shooter, const Object& threat) {
    if (gun.aim == "ownpart") {
        const Vec3 mark = shooter.part("mc2")->position();
        return {mark.x + thousandths(-25, 24), mark.y};
    }
    const bool turret = gun.aim == "turret";
    const float head = turret ? shooter.get<buildingscript>().turretheadaimy : 0;
    if (const auto* ally = threat.find<humanscript>())
        return {ally->mcbody->x(), ally->mcbody->y() + head + thousandths(-200, 199)};

    const Vec3 body = theVorl().mcbody->position();
    const auto& [lowest, height] = Moves::current().target;
    return {body.x,
            body.y + lowest + (turret ? head + thousandths(-200, 199) : height * Random::between(10, 89) / 100)};
}

bulletscript& load(const Template& original, Vec3 at, int damage) {
    bulletscript& bullet = spawn(original, at).get<bulletscript>();
    bullet.damage = damage;
    return bullet;
}

void sendStraight(bulletscript& bullet, Vec3 target, float speed) {
    const state::Flight flight = state::calculatemissilespeed(bullet.object.position(), target, speed);
    bullet.spdx = flight.x;
    bullet.spdy = flight.y;
}

void lob(bulletscript& bullet) {
    const Vec3 from = bullet.object.position();
    const Arc arc = Targets::itungarcmovement(
        from, {from.x - 1 - thousandths(0, 999), battle->mcvorl->y() + thousandths(-200, 99)});
    bullet.spdx = arc.spdx;
    bullet.spdy = arc.spdy;
    bullet.selama = arc.selama;
    bullet.gravity = 0.02f;
    bullet.tipemovement = 1;
}

// The beam is only seen; a zap at its end does the damage.
void stretchBeam(bulletscript& beam, Vec3 target, float length) {
    beam.mc1->setScaleX((target - beam.object.position()).xy().length() / length);
    if (const Obj end = beam.object.part("mc2")) end->setPosition(target);
    wizzap.play(target, {.each = [&](Object& zap) { zap.get<bulletscript>().damage = beam.damage; }});
}

const AttackKind::Entry towerBombEntry{"towerfunnelshot", [](AttackKind& bomb) {
                                           bomb.step = [](hitcolliderscript& self) {
                                               self.moveOn();
                                               if (self.object.y() >= View::top())
                                                   self.comeDown(battle->mcvorl->x() + 1.5f);
                                           };
                                       }};

}  // namespace

void EnemyFire::shootbullet(Object& obj, int damage, int metipe, std::string_view tipebullet, Object& objbuilding) {
    const Gun* gun = gunOf(tipebullet, metipe);
    if (!gun || battle->cinematicmode) return;
    const Object& threat = battle->targets.mintaclosestthreat(obj);
    const Vec3 muzzle = (gun->from.empty() ? obj : *objbuilding.part(gun->from)).position();
    if (gun->atAlly && &threat != battle->mcvorl.get()) {
        load(gun->atAlly, muzzle, damage);
        return;
    }

    const Vec3 target = aimPoint(*gun, objbuilding, threat);
    if (gun->sound >= 0) battle->sounds.channelthisaudio(gun->sound);
    if (gun->flash) gun->flash.play(muzzle);
    bulletscript& bullet = load(gun->copy, muzzle, damage);
    if (gun->looks > 0) bullet.object.setState(Random::below(gun->looks));
    if (gun->turned) bullet.object.setRotation(askangle(target, muzzle));
    if (gun->lobbed) lob(bullet);
    else if (gun->beam > 0) stretchBeam(bullet, target, gun->beam);
    else if (gun->speed > 0) sendStraight(bullet, target, gun->speed);
    bullet.spdytemp = bullet.spdy;
}

void EnemyFire::createtntmissile() {
    const Vec3 at{View::right() + 2 + thousandths(100, 399), battle->mcvorl->y() + 3 * Random::between(20, 89) / 100.f};
    bulletscript& missile = load(mctntmissile, at, 300);
    missile.hp = 150;
    missile.spdx = -0.075f;
    missile.holdup = hundredths(20, 99);
}

void EnemyFire::createramcollider(Vec3 pos, int atk) { load(fxramcollider, pos, atk); }

void EnemyFire::createwingsaurspikeattack(Vec3 pos) {
    for (int i = -4; i <= 4; ++i) {
        const Vec3 target = pos + Vec3{0.25f * i, -2} * 5;
        bulletscript& spike = load(fxbullet11, pos, 100);
        spike.object.setRotation(askangle(target, pos));
        sendStraight(spike, target, 0.1f);
    }
}

void EnemyFire::shootangelmeteor(Object& obj) {
    battle->sounds.channelthisaudio(195);
    const Vec3 threat = battle->targets.mintaclosestthreat(obj).position();
    const Object& meteor = spawn(fxangelmeteor, {threat.x + 5 * thousandths(-200, 199), battle->mcvorl->y(), threat.z});
    bulletscript& stone = meteor.part("mc1")->get<bulletscript>();
    stone.damage = ceilwhole(obj.get<buildingscript>().buildingatk);
    stone.selama = 9999;
}

void EnemyFire::plantchomperbite(Vec3 pos, int atk, int ke) {
    const bool spiker = ke == BuildingKind::spiker;
    battle->sounds.channelthisaudio(spiker ? 141 : 136);
    load(ke == UnitKind::spinosaur ? fxspinosauratk : spiker ? fxchomperatk2 : fxchomperatk, pos, atk);
}

void EnemyFire::popplantbomb(Vec3 pos, int atk, int dir) {
    battle->sounds.channelthisaudio(100);
    bulletscript& bomb = load(fxflyingplantbomb, pos, atk);
    bomb.hp = 150;
    bomb.spdy = thousandths(50, 69) * dir;
    bomb.selama = 0.1f;
}

void EnemyFire::towersummonshootbomb(Vec3 pos, int damage) {
    battle->sounds.channelthisaudio(54);
    hitcolliderscript& bomb = spawn(mcboss2missilefunnel, pos).get<hitcolliderscript>();
    bomb.spdx = thousandths(-10, 9);
    bomb.spdy = 0.1f;
    bomb.selama = 999;
    bomb.dotoroad = 3;
    bomb.gotowerfunnelshoot(damage);
}

void EnemyFire::launchknightbanzai(Vec3 pos) {
    banzaiKnight.play(pos, {.each = [](Object& knight) { knight.get<bulletscript>().damage = 200; }});
}

static void needEffect(Check& check, Data name) {
    if (name && !Effect::exists(name.text())) check.complain(name, "no effect called '" + name.text() + "'");
}

static void needShot(Check& check, Data name) {
    const Data shot = check.needTemplate(name);
    if (shot && !shot["bulletscript"]) check.complain(name, "'" + name.text() + "' has no bulletscript");
}

CONTENT_CHECK(bullets) {
    const Data table = Content::table("bullets");
    for (const char* shooters : {"soldier", "building"}) {
        List<int> armed;
        for (const Data row : table[shooters]) {
            needShot(check, row["copy"]);
            if (row["atally"]) needShot(check, row["atally"]);
            needEffect(check, row["flash"]);
            for (const int kind : row["kinds"].wholes()) {
                if (armed.contains(kind)) check.complain(row, "kind " + numText(kind) + " has a shot already");
                armed.add(kind);
            }
        }
    }
    for (const Data row : table["sparks"]) needEffect(check, row["effect"]);
}

}  // namespace battle
