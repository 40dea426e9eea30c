#include "game/battle/vorl/volleys.h"

#include "game/battle/effects/fireballlinescript.h"
#include "game/battle/loop/angles.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/lists.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/flight.h"

namespace battle {

namespace {

const Template fxfireballline{"fxfireballline"};

Vec3 somewhereOn(Object& target) {
    const Object& body = Targets::cektargetrealbody(target);
    const float height = body.hasSprite() ? body.sprite().height() : 0;
    return body.position() + Vec3{0, Random::below(100) / 100.f * height};
}

}  // namespace

void Volleys::skilltimer(float time, const std::string& tipe, int sebanyak, Step step) {
    stop(tipe);
    skillwait[tipe] = every(time, [sebanyak, step = std::move(step)]() mutable {
        if (!battle->gamepause && !step(sebanyak--)) Routine::current().stop();
    });
}

void Volleys::stop(const std::string& tipe) { skillwait[tipe].stop(); }

void Volleys::stopAll() {
    for (const auto& [tipe, volley] : skillwait) volley.stop();
}

Vec3 Volleys::aimOfALob() const {
    const List<Obj> targets = battle->targets.mintatargetfireball("");
    if (!targets.empty()) return somewhereOn(*Random::pick(targets));
    return battle->mcvorl->position() + Vec3{Random::between(400, 599) / 100.f, 0};
}

void Volleys::launchfireball() {
    const List<Obj> targets = battle->targets.mintatargetfireball("");
    if (targets.empty()) return;
    battle->sounds.channelthisaudio(30);
    vorlscript& vorl = theVorl();
    vorl.gobreathfire();
    const Vec3 aim = somewhereOn(*Random::pick(targets)), muzzle = vorl.mcmouthpoint->position();
    const float angle = askangle(muzzle, aim);

    Object& ball = spawn(Lists::fxfireballlist[Played::skin()], muzzle);
    ball.setState(Random::below(2));
    ball.part("mc1")->setRotation(angle);
    hitcolliderscript& attack = ball.get<hitcolliderscript>();
    const state::Flight flight = state::calculatemissilespeed(muzzle, aim, 0.15f);
    attack.spdx = flight.x;
    attack.spdy = flight.y;
    attack.burndamage = ceilwhole(Played::skinValue(4));
    attack.gofireballtimer(battle->skills.suckedSkillDamage(ceilwhole(Played::skill2(1))));
    ++fireballindex;

    Object& line = spawn(fxfireballline, muzzle, *vorl.mcmouthpoint);
    line.setRotation(angle);
    line.get<fireballlinescript>().gotimer();
}

}  // namespace battle
