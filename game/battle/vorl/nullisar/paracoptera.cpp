// The paracoptera flies at the height of Nullisar's head and spits stones from afar.
#include "game/battle/bosses/fight.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/templatelist.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/allies.h"
#include "game/battle/units/escort.h"
#include "game/battle/units/unitsteps.h"
#include "game/battle/vorl/nullisar/brood.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {
namespace {

const Template fxscreeching{"fxscreeching"}, fxparacopteramissile{"fxparacopteramissile"};
const TemplateList fxparacopteradead{"fxparacopteradeadlist"}, fxparacopteradeathwing{"fxparacopteradeathwinglist"};

enum Sound { stoneSound = 117, screechSound = 122 };
constexpr int flying = 0, spitting = 1;  // the second is the mouth's
constexpr float risingSpeed = 0.05f, stoneSpeed = 0.15f, screechSpeed = 0.075f;
constexpr Brood::Formation swarm{{6, 3, {0.5f, 0.55f}}, 0.8f};
constexpr Brood::Kind paracoptera{
    "paracopteraidle", "paracopterahunt", "paracopteragofront", "paracopteragomama", flying, flying};

void paracopteraattackthis(Vec3 pos, Object& target, int damage) {
    const bool screeches = Brood::instinctRuns();
    const Vec3 aim = Targets::mintarandompos(target);
    battle->sounds.channelthisaudio(screeches ? screechSound : stoneSound);
    hitcolliderscript& shot = spawn(screeches ? fxscreeching : fxparacopteramissile, pos).get<hitcolliderscript>();
    shot.aim(pos, aim, screeches ? screechSpeed : stoneSpeed);
    if (screeches) shot.goscreeching(damage);
    else shot.godactylstone(damage);
    // A volley would hide the boss's head, or hers.
    if (facesABoss()) passBehindBosses(shot.object);
    else passBehindFaces(shot.object);
}

void keepUpWithThePallet(humanscript& self) {
    if (self.onpallet && !Escort::rides(self))
        self.object.moveBy(battle->march.cameramovespd * battle->march.palletspd, 0);
}

void paracopteraspawned(humanscript& self) {
    self.object.moveBy(0, risingSpeed);
    if (self.object.y() < theVorl().mchead->y() + self.paracposy) return;
    sortthis(self.object);
    if (self.onpallet) self.movespdxtemp = Escort::palletSpeed;
    self.behavior = self.onpallet ? paracoptera.gomama : paracoptera.hunt;
}

void paracopteraattack(humanscript& self) {
    keepUpWithThePallet(self);
    if (!self.summontarget || !self.summontarget->active()) {
        self.behavior = paracoptera.hunt;
    } else if (due(self.aspd, self.aspdtemp)) {
        self.mc1->setState(spitting);
        paracopteraattackthis(FanOut::asSeen(self.object, self.mc1->position()), *self.summontarget, self.atk);
        self.behavior = "paracopterareload";
        self.behaviortime = 0.1f;
    }
}

void paracopterareload(humanscript& self) {
    keepUpWithThePallet(self);
    if (timeOut(self)) {
        self.summontarget = {};
        if (!self.caritargetsekitar(true)) self.behavior = paracoptera.hunt;
    }
    if (Escort::leftBehind(self)) self.behavior = paracoptera.gofront;
}

const Behaviours<humanscript> rows{
    {"paracopterawait", {}},
    {"paracopteraspawned", paracopteraspawned},
    {"paracopteraattack", paracopteraattack},
    {"paracopterareload", paracopterareload},
    {"paracopteraidle", [](humanscript& self) { Brood::idle(self, paracoptera); }},
    {"paracopterahunt", [](humanscript& self) { Brood::hunt(self, paracoptera); }},
    {"paracopteragofront", [](humanscript& self) { Escort::goFront(self, paracoptera.hunt); }},
    {"paracopteragomama", [](humanscript& self) { Escort::goHome(self, paracoptera.idle); }}};

// Before its first words, in which all stand still and she joins her flyers.
bool bossComes() {
    constexpr float ahead = 3;
    const Obj& boss = battle->fight.mcboss;
    return facesABoss() || (boss && boss->x() < View::right() + ahead);
}

void flyBehindTheBoss(humanscript& self) {
    for (Object* part : {&self.object, self.mchpbarmader.get()}) passBehindBosses(*part);
}

void die(humanscript& self) {
    const Vec3 at = FanOut::asSeen(self.object, self.object.position());
    spawn(fxparacopteradead[Played::skin()], at);
    Brood::scatter(fxparacopteradeathwing[Played::skin()], at);
    Brood::bury(self);
}

void fill(Ally& kind) {
    kind.preface = [](humanscript& self) {
        Brood::followInstinct(self);
        Brood::fanOut(self, swarm);
        if (bossComes()) flyBehindTheBoss(self);
    };
    kind.startAttack = [](humanscript& self) { self.behavior = "paracopteraattack"; };
    kind.afterKick = paracoptera.idle;
    kind.die = die;
}
const Ally::Entry entry{"paracoptera", fill};

}  // namespace

void Brood::paracopteraready(humanscript& self) { self.behavior = "paracopteraspawned"; }

}  // namespace battle
