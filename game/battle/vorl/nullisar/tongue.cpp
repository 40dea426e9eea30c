// The tongue shoots out to the pointer, sticks for a moment, and reels in whom it has caught.
#include "game/battle/effects/effects.h"
#include "game/battle/loop/angles.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/lists.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/nullisar/nullisar.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {
namespace {

using enum Nullisar::Mutation;
using enum Nullisar::Skin;

enum Sound { lashSound = 7, gulpSound = 42 };
enum Quest { extraCatchQuest = 63, eggsFromMealsQuest = 65 };
enum Line { slack, taut };
enum Stride { fighterRuns = 11, civilianRuns = 12 };
constexpr int kickSteps = 12;
constexpr float steepRise = 0.6f;  // above it the open mouth would not show where the tongue leaves

// The steps at which it is out, lets go, and is home.
constexpr int outAt = 10, looseAt = outAt + 25, homeAt = looseAt + 2 * outAt;

float shareOut(int step) {
    if (step <= looseAt) return std::min(1.f, static_cast<float>(step) / outAt);
    return static_cast<float>(homeAt - step) / (homeAt - looseAt);
}

// `reach` is measured from the vorl, so that the tip walks along with it and does not sway with the head.
void stretch(Vec3 reach, float share) {
    const nullisarrig& rig = nullisarrig::worn();
    const Vec3 mouth = theVorl().mcmouthpoint->position(), aim = rig.object.position() + reach;
    Object &line = *rig.mctongueline, &mask = *line.parent(), &tip = *rig.mctonguehead;
    for (Object* part : {&mask, &tip}) part->setRotation(askangle(mouth, aim));
    const float whole = mask.sprite().width();
    mask.setScaleX(std::hypot(aim.x - mouth.x, aim.y - mouth.y) / whole);
    line.setLocalPosition({whole * share, 0});
    tip.moveTo(std::lerp(mouth.x, aim.x, share), std::lerp(mouth.y, aim.y, share));
}

// Those who are hooked run in the air.
void struggle(int step) {
    for (const Obj& human : room<Nullisar>().humanhookedlist) {
        if (!human) continue;
        human->pose().tilt = 28 * std::sin(0.55f * step++);
        if (!human->hasAnimator()) continue;
        const int running = human->get<humanscript>().tipe == "civilian" ? civilianRuns : fighterRuns;
        human->animator().show(running, static_cast<float>(step % kickSteps) / kickSteps);
        if (const Obj shadow = human->part("shadow")) shadow->hide();
    }
}

void destroyHooked() {
    for (const Obj& human : std::exchange(room<Nullisar>().humanhookedlist, {}))
        if (human) human->destroy();
}

bool hook(hitcolliderscript& tip, humanscript& unit) {
    int& left = tip.own<Nullisar::Tongue>().maxhumanhooked;
    Object& victim = unit.object;
    if (left <= 0 || !Targets::cekthishumancanbehooked(victim)) return false;
    --left;
    const nullisarrig& rig = nullisarrig::worn();
    const Vec3 from = rig.mctonguepos1->position(), span = rig.mctonguepos2->position() - from;
    victim.setParent(tip.object);
    victim.setPosition({from.x + span.x * Random::below(100) / 100, from.y + span.y * Random::below(100) / 100});
    victim.setSortingLayer("vorl horn");
    victim.setOrder(tip.object.order() + (Random::half() ? 1 : -1));
    room<Nullisar>().humanhookedlist.add(victim);
    victim.setState((unit.tipe == "civilian" ? 6 : 5) + Random::below(2));
    if (unit.mcshootfxmader) unit.mcshootfxmader->hide();

    unit.behavior = "tongued";
    unit.on = false;
    victim.collider().setEnabled(false);
    if (victim.hasAnimator()) {
        victim.animator().show(victim.state(), 0);
        victim.animator().enabled = false;
    }
    if (victim.hasBody()) victim.body().setSimulated(false);
    battle->crowd.humanlist.remove(victim);
    return true;
}
const Behaviours<humanscript> rows{{"tongued", {}}};
const AttackKind::Entry entry{"nullisartongue", [](AttackKind& tongue) { tongue.seize = hook; }};

}  // namespace

bool Nullisar::tongueIsOut() { return nullisarrig::worn().mctonguemader->activeSelf(); }

void Nullisar::lash(Vec3 pos) {
    const nullisarrig& rig = nullisarrig::worn();
    battle->sounds.channelthisaudio(lashSound);
    const Vec3 mouth = theVorl().mcmouthpoint->position();
    const bool steeply = pos.y - mouth.y > std::max(0.f, steepRise * (pos.x - mouth.x));
    theVorl().mchead->setState(steeply ? thrownBack : mouthOpen);
    rig.mctonguemader->show();
    rig.mctongueline->setState(slack);

    hitcolliderscript& tip = rig.mctonguehead->get<hitcolliderscript>();
    tip.isfireball = "nullisartongue";
    tip.isaclaw = true;
    tip.targethit.clear();
    tip.own<Tongue>().maxhumanhooked =
        ceilwhole(Played::mutation(stickyTongue)) + ceilwhole(Played::skinValue(chameleon));
    tip.damage = ceilwhole(battle->attacks.attackDamage(state::splashscript::handover.zapdamage));
    tip.setTouching(true);

    const Vec3 reach = pos - rig.object.position();
    stretch(reach, 0);
    nullisartonguewait = every(frameSeconds, [this, reach, step = 0]() mutable { tongueStep(reach, ++step); });
}

void Nullisar::tongueStep(Vec3 reach, int step) {
    const nullisarrig& rig = nullisarrig::worn();
    stretch(reach, shareOut(step));
    struggle(step);
    if (step == outAt) {
        battle->effects.createclawash(rig.mctonguehead->position(), "arcstay");
        rig.mctongueline->setState(taut);
    } else if (step == looseAt) {
        rig.mctonguehead->get<hitcolliderscript>().setTouching(false);
    } else if (step == homeAt) {
        theVorl().mchead->setState(gulping);
        swallowHooked();
        dropTongue();
    }
}

void Nullisar::dropTongue() {
    nullisartonguewait.stop();
    nullisarrig::worn().mctonguemader->hide();
    destroyHooked();
}

void Nullisar::swallowHooked() {
    const int hooked = humanhookedlist.size();
    if (hooked == 0) return;
    for (int i = 0; i < hooked && Played::owns(eatingForMany); ++i) {
        if (++humansEaten < Played::mutation(eatingForMany)) continue;
        humansEaten = 0;
        const int eggs = ceilwhole(Played::mutation2(eatingForMany));
        battle->feats.cekquest(eggsFromMealsQuest, eggs);
        battle->skills.tambahivorlrage(eggs);
    }
    battle->feats.cekquest(extraCatchQuest, hooked - 1);
    battle->sounds.channelthisaudio(gulpSound);
    battle->health.healvorlhpsolo(ceilwhole(Played::mutation(snackTime)) * hooked);
    Health::sparkle("green");
}

CONTENT_CHECK(nullisarTongue) {
    const Data vorl = Lists::mcvorllist[Vorl::nullisar].data(), tip = Check::part(vorl, "mctonguehead");
    if (!tip["hitcolliderscript"] || !tip["collider"])
        check.complain(tip ? tip : vorl, "mctonguehead needs a collider and a hitcolliderscript to catch anybody");
}

}  // namespace battle
