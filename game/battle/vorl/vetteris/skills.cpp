// Vetteris's timed skills and its rockets. None of them holds it.
#include "game/battle/vorl/skills.h"

#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vetteris/vetteris.h"
#include "game/battle/vorl/volleys.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"

namespace battle {
namespace {

using enum Vetteris::Skin;

const Template fxcannonpellet{"fxcannonpellet"}, fxorbicularlazer{"fxorbicularlazer"}, fxcannonpop{"fxcannonpop"};
const Template fxcannonpelletburst{"fxcannonpelletburst"};
const Template fxrocketsalvobullet{"fxrocketsalvobullet"}, fxcolliderrocketsalvo{"fxcolliderrocketsalvo"};

enum Sound { blastSound = 8, hiveSound = 97, invisibleSound = 98, rocketSound = 102 };
enum Quest { invisibleQuest = 49, salvoQuest = 51, orbitalQuest = 52, hiveQuest = 56 };

constexpr int bombDamage = 50, usualRockets = 3;
constexpr float bombEvery = 0.1f, rocketEvery = 0.25f, rocketSpeed = 0.15f;

// Reports a quest for each second that a skill lasts.
void countSecond(float& questtick, int quest) {
    if (!runsOut(questtick, Holds::ticker)) return;
    questtick = 1;
    battle->feats.cekquest(quest, 1);
}

void spawndementedbomb() {
    const Vec3 from = theVorl().mchornlazerpoint->position();
    const Arc arc = Targets::itungarcmovement(from, from + Vec3{hundredths(150, 399), 0});
    hitcolliderscript& bomb = spawn(fxcannonpellet, from).get<hitcolliderscript>();
    bomb.spdx = arc.spdx;
    bomb.spdy = arc.spdy;
    bomb.dotoroad = Random::between(1, 3);
    bomb.gobuildingfireballtimer(ceilwhole(bombDamage * battle->coins.damageFactor()));
    bomb.isfireball = "dementedbomb";
}

void burst(Object& shot, const Template& blast) {
    battle->sounds.channelthisaudio(blastSound);
    spawn(blast, shot.position()).get<hitcolliderscript>().damage = shot.get<hitcolliderscript>().damage;
    shot.destroy();
}

void burstRocket(hitcolliderscript& rocket) { burst(rocket.object, fxcolliderrocketsalvo); }

const AttackKind::Entry rocketEntry{"rocketsalvo", [](AttackKind& rocket) { rocket.edge = burstRocket; }};
const AttackSteps words{
    {"createrocketsalvosmoke", [](const Impact& i) { battle->effects.createrocketsalvosmoke(i.at, i.at); }},
    {"destroythisrocketsalvo", [](const Impact& i) { burstRocket(i.attack); }},
    {"destroythisdementedbomb", [](const Impact& i) { burst(i.attack.object, fxcannonpelletburst); }}};

void launchRocket() {
    const Vec3 aim = battle->volleys.aimOfALob(), muzzle = vetterisrig::worn().mcheadcannon->part("mc2")->position();
    battle->sounds.channelthisaudio(rocketSound);
    hitcolliderscript& rocket = spawn(fxrocketsalvobullet, muzzle).get<hitcolliderscript>();
    rocket.aim(muzzle, aim, rocketSpeed);
    rocket.gorocketsalvotimer(ceilwhole(battle->skills.skillDamage(ceilwhole(Played::skill(Vetteris::salvoSlot)))));
    spawn(fxcannonpop, muzzle + Vec3{thousandths(-200, 199), thousandths(-200, 199)});
}

}  // namespace

void Vetteris::goskilldementedhive() {
    battle->sounds.channelthisaudio(hiveSound);
    refillGuns();
    malagnistime = 0;
    battle->holds.dementedhiveduration = Played::skill(hiveSlot);
    battle->skills.activatecircle(hiveSlot);
}

void Vetteris::rainBombs() {
    if (hiveRuns() && Played::mastered(hiveSlot) && !battle->cinematicmode && due(dementedhivebombtick, bombEvery))
        spawndementedbomb();
}

void Vetteris::donedementedhive() {
    vetterisrig& rig = vetterisrig::worn();
    if (vetterisweaponmode == cannonMode) rig.activatecannonlazer();
    else rig.deactivatecannonlazer();
    if (vetterisweaponmode != topCannonMode) rig.hidealltopcannonlazer();
}

void Vetteris::goskillinvisible() {
    battle->sounds.channelthisaudio(invisibleSound);
    vetterisrig::worn().mcghost->setState(1);
    battle->holds.invisibleduration = Played::skill(invisibleSlot);
    invisibleasreduction = Played::skill2(invisibleSlot) / 100;
    battle->skills.activatecircle(invisibleSlot);
}

void Vetteris::noinvisible() {
    battle->holds.invisibleduration = -1;
    invisibleasreduction = 0;
    vetterisrig::worn().mcghost->setState(0);
}

void Vetteris::healInvisible() {
    if (battle->cinematicmode || battle->holds.invisibleduration == -1 || !Played::mastered(invisibleSlot)) return;
    if (!due(invisibleticktime, 0.1f)) return;
    Health::sparkle("green");
    battle->health.kurangihpvorl(ceilwhole(battle->health.vorlhptemp * 0.005f));
}

void Vetteris::goskillorbicularlazer() {
    doneorbicularlazer();
    battle->feats.cekquest(orbitalQuest, 1);
    battle->sounds.soundbgmorbicularlazer->sound().keepPlaying();
    orbicularlazerduration = state::splashscript::tuning.orbicularlazerduration;
    mcorbicularlazer = spawn(fxorbicularlazer, theVorl().mcmouthpoint->position(), *theVorl().mcparent);
    mcorbicularlazer->part("mc2")->setActive(Played::mastered(orbitalSlot));
    const int damage = ceilwhole(battle->skills.skillDamage(ceilwhole(Played::skill(orbitalSlot))));
    for (const char* ring : {"mc3", "mc4"})
        for (Object* beam : mcorbicularlazer->part(ring)->inside()) beam->get<hitcolliderscript>().damage = damage;
    battle->skills.activatecircle(orbitalSlot);
}

void Vetteris::doneorbicularlazer() {
    battle->sounds.soundbgmorbicularlazer->sound().stop();
    orbicularlazerduration = -1;
    if (mcorbicularlazer) mcorbicularlazer->destroy();
}

void Vetteris::goskillrocketsalvo() {
    battle->feats.cekquest(salvoQuest, 1);
    openRack(true);
    const int rockets = usualRockets + ceilwhole(Played::skinValue(fireworks));
    battle->volleys.skilltimer(rocketEvery, "rocketsalvo", rockets, [this](int left) {
        if (left >= 1) launchRocket();
        else openRack(false);
        return left >= 1;
    });
}

void Vetteris::openRack(bool open) {
    salvoRuns = open;
    vetterisrig::worn().mcheadcannon->part("mc1")->setState(open);
}

void Vetteris::passTime() {
    Holds& holds = battle->holds;
    if (hiveRuns()) countSecond(dementedquesttick, hiveQuest);
    if (Holds::wearsOff(holds.dementedhiveduration)) donedementedhive();
    if (Holds::wearsOff(orbicularlazerduration)) doneorbicularlazer();
    if (holds.invisibleduration != -1) countSecond(invisiblequesttick, invisibleQuest);
    if (Holds::wearsOff(holds.invisibleduration)) noinvisible();
}

}  // namespace battle
