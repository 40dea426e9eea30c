// Ano's skills: the octopus, the hawk, the dragon and the bat.
#include "game/battle/vorl/ano/ano.h"

#include "game/battle/effects/effects.h"
#include "game/battle/loop/angles.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/tick.h"
#include "game/battle/runsout.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/grabberscript.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/settings.h"
#include "game/state/tuning.h"
#include "game/ui/parentscript.h"

namespace battle {

using state::splashscript;
using ui::parentscript;

namespace {

const Template fxrubyhand{"fxrubyhand"}, fxtopazshadow{"fxtopazshadow"}, collidertopazhit{"collidertopazhit"},
    fxashmissile{"fxashmissile"};

enum Sound { ringSound = 81, rubySound = 99, healSound = 138, topazSound = 181, leapSound, diamondSound = 184 };
enum Quest { rubyQuest = 88, topazQuest, sapphireQuest = 91, diamondQuest };
constexpr int handStepsOut = 30, handStepsBack = 25, ringSize = 10, greatRingSize = 13, ringTwist = 15;
constexpr float grabEvery = 0.25f, healEvery = 0.5f, ringEvery = 0.25f, splinterSpeed = 0.08f;
constexpr float leapSpeed = 0.3f, leapRange = 99, landingPause = 0.15f, stingEvery = 0.1f;

Ano& self() { return room<Ano>(); }

void call(Quest quest, Sound sound) {
    battle->feats.cekquest(quest, 1);
    battle->sounds.channelthisaudio(sound);
}

void rubyready() {
    battle->holds.rubystealamount = Played::skill(Ano::rubySlot);
    theVorl().mcoctopus->setState(Ano::working);
}

void goskillruby() {
    call(rubyQuest, rubySound);
    Object& octopus = *theVorl().mcoctopus;
    if (octopus.state() == Ano::folded || octopus.state() == Ano::folding) octopus.setState(Ano::unfolding);
    else rubyready();
}

void goskilltopaz() {
    call(topazQuest, topazSound);
    theVorl().mchawk->setState(Ano::unfolding);
}

void goskillsapphire() {
    battle->feats.cekquest(sapphireQuest, 1);
    theVorl().mcdragon->setState(Ano::unfolding);
    battle->holds.dragonsapphireduration = splashscript::tuning.dragonsapphireduration;
    battle->skills.activatecircle(Ano::sapphireSlot);
}

void goskilldiamond() {
    call(diamondQuest, diamondSound);
    theVorl().mcbat->setState(Ano::unfolding);
}

void snatch(Grab& grab) {
    self().rubystealper = grabEvery;
    Object& hand = spawn(fxrubyhand, theVorl().mcoctopus->position(), *theVorl().mcparent);
    hand.get<grabberscript>().govetterissnap(grab.human, handStepsOut, handStepsBack, [] {
        if (battle->health.vorldead) return;
        Health::sparkle("green");
        battle->health.healvorlhpsolo(ceilwhole(Played::skill2(Ano::rubySlot)) +
                                      ceilwhole(Played::skinValue(Ano::rubySkin)));
    });
}
const Grabbers grabbers{{"ruby", snatch}};

hitcolliderscript& sting() { return theVorl().mcqueenhit->get<hitcolliderscript>(); }

}  // namespace

void enterCompanions(Moves& moves) {
    moves.skills[Ano::rubySlot].use = goskillruby;
    moves.skills[Ano::topazSlot].use = goskilltopaz;
    moves.skills[Ano::emeraldSlot].use = Ano::goskillemerald;
    moves.skills[Ano::sapphireSlot].use = goskillsapphire;
    moves.skills[Ano::sapphireSlot].timeLeft = [] { return battle->holds.dragonsapphireduration; };
    moves.skills[Ano::diamondSlot].use = goskilldiamond;
    moves.skills[Ano::diamondSlot].timeLeft = [] { return battle->holds.batduration; };
}

RELAY(parentscript, octopusready) { rubyready(); }

RELAY(parentscript, hawkready) { room<Ano>().topazready(); }

RELAY(parentscript, batready) {
    battle->holds.batduration = splashscript::tuning.batduration;
    theVorl().mcbat->setState(Ano::working);
    battle->skills.activatecircle(Ano::diamondSlot);
}

void Ano::reachOut() {
    if (battle->holds.rubystealamount != -1 && runsOut(rubystealper))
        battle->targets.snappergosteal(*theVorl().mcqueen, "ruby");
}

void Ano::topazready() {
    theVorl().mcqueen->setParent(object);
    battle->holds.topazjumpamount = ceilwhole(Played::skill2(topazSlot)) + ceilwhole(Played::skinValue(topazSkin));
    theVorl().mchawk->setState(working);
    topazjump();
}

void Ano::topazjump() {
    Object& queen = *theVorl().mcqueen;
    queenjumpwaitidle = -1;
    sting().targethit.clear();
    const Obj target = battle->targets.caritargetsekitar(true, leapRange, queen.position(), false, true, "topaz");
    Vec3 to = theVorl().mcqueenplacement->position();
    if (target && battle->holds.topazjumpamount > 0) {
        battle->sounds.channelthisaudio(leapSound);
        sting().damage = battle->skills.skillDamage(ceilwhole(Played::skill(topazSlot)) / 3);
        to = Targets::mintarandompos(*target);
    }
    queenjumptime = state::calculatemissilespeed(queen.position(), to, leapSpeed);
    queen.setRotation(askangle(queen.position(), to));
    queen.setState(diving);
    queen.setSortingLayer(SortingLayer("fx"));
}

void Ano::flyQueen() {
    if (!leaping()) return;
    if (queenjumpwaitidle != -1) {
        if (runsOut(queenjumpwaitidle)) topazjump();
        return;
    }
    Object& queen = *theVorl().mcqueen;
    const float thinned = splashscript::tuning.particledelayerquality[splashscript::settings.vorlresolutionquality];
    if (due(queentopazshadowtime, frameSeconds * thinned))
        spawn(fxtopazshadow, queen.position()).setRotation(queen.rotation());
    queen.setPosition(queen.position() + Vec3{queenjumptime.x, queenjumptime.y});
    if (due(topaztick, stingEvery)) sting().disableme();
    if (!runsOut(queenjumptime.seconds)) return;
    if (battle->holds.topazjumpamount-- == 0) return topazreset();
    queen.setRotation(0);
    queen.setState(resting);
    queenjumpwaitidle = landingPause;
    spawn(collidertopazhit, queen.position()).get<hitcolliderscript>().damage =
        battle->skills.skillDamage(ceilwhole(Played::skill(topazSlot)));
}

void Ano::topazreset() {
    const vorlscript& vorl = theVorl();
    sting().setTouching(false);
    battle->holds.topazjumpamount = -1;
    queenjumpwaitidle = -1;
    vorl.mchawk->setState(folding);
    Object& queen = *vorl.mcqueen;
    queen.setParent(*vorl.mcqueenplacement);
    queen.setPosition(vorl.mcqueenplacement->position());
    queen.setRotation(0);
    queen.setState(resting);
    queen.setSortingLayer(SortingLayer("vorl head"));
}

void Ano::healByDragon() {
    if (battle->holds.dragonsapphireduration == -1 || !due(dragonsapphirehealper, healEvery)) return;
    battle->sounds.channelthisaudio(healSound);
    battle->health.healvorlhpsolo(ceilwhole(Played::skill(sapphireSlot)));
    healWarriors(Played::skill(sapphireSlot));
    Health::sparkle("green");
}

void Ano::fireRing() {
    if (battle->holds.batduration == -1 || !due(batshootper, ringEvery)) return;
    battle->sounds.channelthisaudio(ringSound);
    const bool mastered = Played::mastered(diamondSlot);
    const int count = mastered && Played::wears(diamondSkin) ? greatRingSize : ringSize;
    const int damage = ceilwhole(battle->skills.skillDamage(ceilwhole(Played::skill(diamondSlot))));
    Object& rotary = *theVorl().mcqueen->part("mcrotary");
    for (int k = 0; k < count; ++k) {
        rotary.setRotation(ceilwhole(360.f / count * k) + diamondirection * ringTwist);
        hitcolliderscript& splinter =
            launch(fxashmissile, rotary.position(), rotary.part("mcrotarypoint")->position(), splinterSpeed);
        if (mastered) splinter.burndamage = damage;
        splinter.gocasualmissile(damage, "ashfire");
    }
    diamondirection = 1 - diamondirection;
}

}  // namespace battle
