// Rapier, eruption, boomerang, world tree and fissure.
#include "game/battle/vorl/skills.h"
#include "game/battle/effects/effects.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/lists.h"
#include "game/battle/setup/stats.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/doomterra/doomterra.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"
#include "game/ui/parentscript.h"

namespace battle {

using ui::parentscript;

namespace {

using enum Doomterra::Skin;

const Template fxrapierline{"fxrapierline"};
const Template mcerruption{"mcerruption"}, fxerruptionmountain{"fxerruptionmountain"};
const Template fxfissurebig{"fxfissurebig"}, fxfissuresmall{"fxfissuresmall"};
const Effect createflowerbloomash{"createflowerbloomash"};

enum Sound { eruptionSound = 67, rockSound = 68, drawSound = 73, drawnSound = 74, bloomSound = 76, fissureSound = 77 };
enum Quest {
    eruptionQuest = 36,
    boomerangQuest = 37,
    rapierQuest = 38,
    worldTreeQuest = 39,
    fissureQuest = 40,
    bloomSecondsQuest = 42
};
enum State { braced = 2, opening = 1, fading = 2, sinking = 3 };  // of body, flowers and mountain

constexpr float untilReleased = 999;

int skillDamage(float base) { return ceilwhole(battle->skills.skillDamage(ceilwhole(base))); }

void showFlowers(State state) {
    for (const Obj& flower : doomterrarig::worn().mcflowerlist) flower->setState(state);
}

void scatterPetals() {
    for (const Obj& flower : doomterrarig::worn().mcflowerlist)
        for (const Object* blossom : flower->inside()) createflowerbloomash.play(blossom->position());
}

void createrapierline() {
    const Vec3 offset{Random::below(1500) / 1000.f, Random::range(100, 500) / 1000.f};
    Object& streak = spawn(fxrapierline, battle->mcvorl->position() + offset);
    streak.setRotation(90);
    const float speed = Random::range(100, 150) / 1000.f;
    streak.get<missilescript>().drift(0, speed, Random::range(200, 300) / 1000.f);
}

// The rock rises with the screen, and comes back as a meteor.
const Drift::Entry rockEntry{"mountain", [](Drift& rock) {
                                 rock.ends.top = true;
                                 rock.edge = [](missilescript& self) {
                                     Doomterra::createerruptionmeteor();
                                     self.object.destroy();
                                 };
                             }};

void launcherruptionmountain(Vec3 crater) {
    battle->sounds.channelthisaudio(rockSound);
    Object& rock = spawn(fxerruptionmountain, crater + Vec3{Random::range(-200, 200) / 1000.f, 0});
    rock.setParent(Camera::object());
    rock.get<missilescript>().drift(0, 0.08f, 999);
}

Object& heaveSlabs(Vec3 at) {
    Object& piece = spawn(fxfissurebig, at);
    piece.get<hitcolliderscript>().damage = skillDamage(Played::skill(Doomterra::fissureSlot));
    piece.part("mc1")->setState(Played::skin());
    battle->effects.createroadholed(at);
    return piece;
}

Object& crackRoad(Vec3 at) {
    Object& crack = spawn(fxfissuresmall, at);
    crack.part("mc1")->wear(Lists::fxfissuresmalllist[Played::skin()]);
    crack.part("mc1")->setState(Random::below(2));
    battle->effects.createroadholed(at);
    return crack;
}

}  // namespace

void Doomterra::enterPose(Slot slot, Hand hand, float seconds) {
    battle->holds.enterPose(slot, seconds);
    theVorl().mcparent->setState(braced);
    theVorl().mchand->setState(hand);
}

void Doomterra::leavePose() {
    theVorl().goidle();
    determinedoomterrahandidle();
    battle->holds.walkOn();
}

void Doomterra::channel() {
    if (battle->holds.poseLeft(rapierSlot) > 0) drawRapier();
    if (battle->holds.poseLeft(fissureSlot) > 0 && fissureRuns) advanceFissure();
}

void Doomterra::clock() {
    if (Holds::wearsOff(rapierduration) && theVorl().mchand->state() == guarding) theVorl().mchand->setState(idle);
    if (vorlbloomduration != -1) bloom();
    if (Holds::wearsOff(mountainduration) && mcmountain) mcmountain->setState(sinking);
}

void Doomterra::endHold(int slot) {
    if (slot == rapierSlot) {
        battle->sounds.channelthisaudio(drawnSound);
        rapierduration = Played::skill(rapierSlot);
        battle->skills.activatecircle(rapierSlot);
    }
    if (slot != -1) leavePose();
}

// The rapier stays out and the mountain stands.
void Doomterra::reset() {
    if (vorlbloomduration != -1) endBloom();
    determinedoomterrahandidle();
}

void Doomterra::goskillrapier() {
    battle->feats.cekquest(rapierQuest, 1);
    enterPose(rapierSlot, drawing, 1);
}

void Doomterra::drawRapier() {
    if (due(rapiersoundtime, 0.1f)) battle->sounds.channelthisaudio(drawSound);
    if (due(rapierlinetime, 0.02f * Effects::quality())) createrapierline();
}

void Doomterra::goskillerruption() {
    battle->feats.cekquest(eruptionQuest, 1);
    battle->sounds.channelthisaudio(eruptionSound);
    if (mcmountain) mcmountain->setState(sinking);  // a cut-scene may have kept the last one standing
    mcmountain = spawn(mcerruption, {View::centre(), View::bottom() + View::uisize + 0.5f});
    mcmountain->setParent(Camera::object());
    mountainduration = state::splashscript::tuning.mountainduration;
    erruptrockcount = 0;
    maxerruptrock = ceilwhole(Played::skill(eruptionSlot)) + (Played::wears(magma) ? 1 : 0);
    battle->skills.activatecircle(eruptionSlot);
}

void Doomterra::erruptlaunchrock(Vec3 crater) {
    if (battle->cinematicmode || erruptrockcount >= maxerruptrock) return;
    ++erruptrockcount;
    launcherruptionmountain(crater);
}

void Doomterra::createerruptionmeteor() {
    const Vec3 at{View::left() + (View::right() - View::left()) * Random::between(40, 89) / 100,
                  View::top() + 1 + Random::between(50, 99) / 100.f};
    Object& meteor = spawn(Lists::fxerruptionmeteorlist[Played::skin()], at);
    hitcolliderscript& attack = meteor.get<hitcolliderscript>();
    attack.spdy = -Random::between(100, 199) / 1000.f;
    attack.selama = 999;
    meteor.setState(Random::below(3));
    attack.goerruptionmeteor(skillDamage(Played::skill2(eruptionSlot)));
}

void Doomterra::goskillboomerang() {
    battle->feats.cekquest(boomerangQuest, 1);
    enterPose(boomerangSlot, rapierOut() ? throwingRapier : throwing, untilReleased);
}

// One that comes home after a reset must neither set the vorl walking nor end another pose.
void Doomterra::vorldoneboomerang() {
    Holds& holds = battle->holds;
    if (holds.vorlwaitskillno != boomerangSlot) return;
    holds.vorlwaitskillno = -1;
    holds.vorlwaittomove = -1;
    leavePose();
}

void Doomterra::goskillworldtree() {
    battle->feats.cekquest(worldTreeQuest, 1);
    vorlbloomcd = 0;
    vorlbloomduration = Played::skill2(bloomSlot);
    if (Played::wears(cherryBlossom)) battle->health.vorlpiledriverinvulnerable = true;
    showFlowers(opening);
    battle->skills.activatecircle(bloomSlot);
}

void Doomterra::bloom() {
    if (runsOut(vorlbloomcd, Holds::ticker)) {
        vorlbloomcd = 1;
        battle->feats.cekquest(bloomSecondsQuest, 1);
        battle->sounds.channelthisaudio(bloomSound);
        const float base = ceilwhole(Played::skill(bloomSlot)), heal = base + base * battle->stats.vorlskillbonusdamage;
        Health::sparkle("green");
        battle->health.kurangihpvorl(ceilwhole(heal));
        if (Played::mastered(bloomSlot)) {
            Health::sparkle("blue");
            battle->skills.tambahivorlrage(ceilwhole(heal * 0.5f));
        }
    }
    if (Holds::wearsOff(vorlbloomduration)) endBloom();
}

void Doomterra::shedBlossoms() {
    if (vorlbloomduration != -1 && !battle->cinematicmode && due(bloomcdash, 0.1f * Effects::quality()))
        scatterPetals();
}

void Doomterra::endBloom() {
    vorlbloomduration = -1;
    battle->health.vorlpiledriverinvulnerable = false;
    showFlowers(fading);
}

void Doomterra::goskillfissure() {
    battle->feats.cekquest(fissureQuest, 1);
    battle->sounds.channelthisaudio(fissureSound);
    enterPose(fissureSlot, rapierOut() ? plunging : pounding, untilReleased);
    fissureduration = fissuresmallduration = 0;
    fissurepos = 0;
    fissureRuns = true;
}

Vec3 Doomterra::fissurePoint() const { return battle->mcvorl->position() + Vec3{fissurepos * 0.4f + 2, 0}; }

void Doomterra::advanceFissure() {
    if (Vec3 at = fissurePoint(); at.x < View::fog()) {
        at.y -= Random::between(301, 500) / 1000.f;
        Obj newest;
        if (due(fissureduration, 0.025f)) newest = heaveSlabs(at);
        if (due(fissuresmallduration, 0.01f * Effects::quality())) newest = crackRoad(at);
        if (newest) sortthis(*newest);
        ++fissurepos;
    }
    if (fissurePoint().x < View::fog()) return;
    fissureRuns = false;
    battle->holds.vorlwaittomove = 1;
}

RELAY(parentscript, launchboomerang) {
    if (battle) room<Doomterra>().createboomerang();
}
RELAY(parentscript, reseterruptcount) {
    if (battle) room<Doomterra>().reseterruptcount();
}
RELAY(parentscript, erruptlaunchrock) {
    if (battle) room<Doomterra>().erruptlaunchrock(self.mc1->position());
}

}  // namespace battle
