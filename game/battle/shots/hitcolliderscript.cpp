// How an attack object is set up. Its flight is in attackflight.cpp, its contacts are in impacts.cpp.
#include "game/battle/shots/hitcolliderscript.h"

#include "game/battle/loop/angles.h"
#include "game/battle/loop/march.h"
#include "game/battle/shots/attackkind.h"
#include "game/state/flight.h"

namespace battle {

COMPONENT(hitcolliderscript);
OPERATION(hitcolliderscript, gotimer);
OPERATION(hitcolliderscript, disableme);

const AttackKind& hitcolliderscript::kind() const {
    // Skills write `isfireball` directly, so the kind is looked up again whenever it differs.
    if (!knownKind || knownKind->name != isfireball) knownKind = &AttackKind::named(isfireball);
    return *knownKind;
}

void hitcolliderscript::aim(Vec3 from, Vec3 to, float speed) {
    object.setRotation(askangle(from, to));
    head(from, to, speed);
}

void hitcolliderscript::head(Vec3 from, Vec3 to, float speed) {
    const state::Flight way = state::calculatemissilespeed(from, to, speed);
    spdx = way.x + battle->march.rideSpeed() * frameSeconds;  // or its target would have ridden on
    spdy = way.y;
    selama = way.seconds;
}

// Each setter's row in the attacks table is called as the setter is.
void hitcolliderscript::launch(std::string_view setter, float damagee) {
    static const Data table = Content::table("attacks");
    const Data row = table["setters"][setter];
    if (!row) throw Missing("the attacks table has no setter " + std::string(setter));
    damage = damagee;
    if (row["kind"]) isfireball = row["kind"].text();
    fireballsparkletimer = row["trail"].number(fireballsparkletimer);
    selama = row["life"].number(selama);
    passesEdges = std::ranges::any_of(table["beyondedges"], [this](Data word) { return object.nameHas(word.text()); });

    flightwait.stop();
    const std::string& word = row["flight"].text();
    flight = word == "none"       ? Flight::none
             : word == "ground"   ? Flight::ground
             : word == "straight" ? Flight::straight
                                  : Flight::arc;
    if (flight == Flight::none) return;
    const auto step = flight == Flight::ground     ? &hitcolliderscript::groundwavetimer
                      : flight == Flight::straight ? &hitcolliderscript::fireballtimer
                                                   : &hitcolliderscript::buildingfireballtimer;
    flightwait = every(frameSeconds, [this, step] {
        if (battle) (this->*step)();
    });
}

void hitcolliderscript::gobuildingfireballtimer(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goezerwave(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goerruptionmeteor(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gofireballtimer(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gooctogoo(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gorocketsalvotimer(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goacidblobtimer(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goboilingup(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gozrexblob(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gomongoliskstun(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goballistabullet(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::godx02bullet(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goshipfunnelshot(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gotowerfunnelshoot(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goboss2funnelshot(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goturmoil(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goclusterbomb(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gozrexfireball(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gozrexfirearc(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gozrexlazer(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goomegacannon(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::godactylstone(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::goscreeching(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gohadoken(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gogoldchest(int damagee) { launch(__func__, damagee); }
void hitcolliderscript::gopowerupdamager() { launch(__func__, damage); }
void hitcolliderscript::gogravityfield() { launch(__func__, damage); }
void hitcolliderscript::goseed() { launch(__func__, damage); }

void hitcolliderscript::gogroundstomptimer(int damagee, float timee, int direction) {
    selama = timee;
    spdx = direction;
    launch(__func__, damagee);
}

void hitcolliderscript::godoomterrawave(int damagee, float timee, int direction) {
    selama = timee;
    spdx = direction;
    damagetemp = damagee;
    launch(__func__, damagee);
}

void hitcolliderscript::govasheerawave(int damagee, float timee, int /*direction*/) {
    selama = timee;
    damagetemp = damagee;
    launch(__func__, damagee);
}

void hitcolliderscript::gomongoliskfire(int damagee) {
    burndamage = damagee;
    launch(__func__, damagee);
}

void hitcolliderscript::gofireground(int damagee, const std::string& tipee) {
    isfireball = tipee;
    launch(__func__, damagee);
}

void hitcolliderscript::gocasualmissile(int damagee, const std::string& tipee) {
    isfireball = tipee;
    launch(__func__, damagee);
}

void hitcolliderscript::gotimer() {
    after(0.05f, [this] { object.destroy(); });
}

void hitcolliderscript::disableme() {
    Collider& box = object.collider();
    box.setEnabled(!box.enabled());
    box.setTrigger(box.enabled());
}

void hitcolliderscript::setTouching(bool touching) {
    object.collider().setEnabled(touching);
    object.collider().setTrigger(touching);
    if (object.hasBody()) object.body().setSimulated(touching);
}

}  // namespace battle
