// Judgement, Vanguard, and the Child, the Light and the Gate of Nu. Vanguard and Light are the obelisks' work.
#include "game/battle/vorl/skills.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/lands.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/ezer/ezer.h"
#include "game/battle/vorl/ezer/obelisk.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/volleys.h"
#include "game/state/tuning.h"

namespace battle {

using state::splashscript;

namespace {

using enum Ezer::Skin;

const Template fxjudgement{"fxjudgement"}, fxgateofnu{"fxgateofnu"};

enum Quest { judgementQuest = 98, vanguardQuest, childQuest, lightQuest, gateQuest };
enum Sound { vanguardSound = 76, gateSound = 202, judgementSound, childSound, lightSound };

constexpr int masteredStrikes = 99, sealLooks = 3, noFace = -1;
constexpr float judgementPeriod = 0.3f, gatePeriod = 0.5f;

bool judgeOne(int strikesLeft) {
    const List<Obj> people = battle->targets.mintatargetsucky("");
    if (people.empty()) return false;
    Object& victim = *Random::pick(people);
    spawn(fxjudgement, Ezer::heartOf(victim)).setState(Random::below(sealLooks));
    victim.get<humanscript>().megothit(Ezer::deadly, "");
    return strikesLeft >= 1;
}

// On any building; without one, on the street ahead.
float whereTheGateStrikes() {
    const List<Obj> targets = battle->targets.mintatargetfireball("fireball");
    if (targets.empty()) {
        const float near = battle->mcvorl->x() + 1, far = std::min(View::fog(), View::right());
        return near + (far - near) * Random::range(10, 90) / 100;
    }
    const Object& target = *Random::pick(targets);
    const float width = target.hasSprite() ? target.sprite().width() : 0;
    return target.x() + width * (Random::range(20, 80) / 100.f - 0.5f);
}

// One key follows the other, and would hide a wide face. No rule sees where they are drawn.
void keepOffAWideFace(Object& key) {
    const Obj& boss = battle->fight.mcboss;
    const float cheek = BossRow::current().cheek;
    if (!boss || cheek == 0) return;
    const float aside = key.x() - boss->x();
    key.pose().shiftX = std::copysign(cheek, aside) - aside;
}

void shootgateofnu() {
    battle->sounds.channelthisaudio(gateSound);
    const Vec3 at{whereTheGateStrikes(), View::ground() + battle->lands.carbuildingposymin};
    hitcolliderscript& key = spawn(fxgateofnu, at).get<hitcolliderscript>();
    keepOffAWideFace(key.object);
    key.mc1->setState(Played::skin());
    key.damage = ceilwhole(battle->skills.skillDamage(ceilwhole(Played::skill(Ezer::gateSlot))));
}

}  // namespace

void Ezer::goskilljudgement() {
    battle->sounds.channelthisaudio(judgementSound);
    battle->feats.cekquest(judgementQuest, 1);
    jolt(decreeing);
    const int strikes = Played::mastered(judgementSlot) ? masteredStrikes : ceilwhole(Played::skill(judgementSlot));
    battle->volleys.skilltimer(judgementPeriod, "judgement", strikes + ceilwhole(Played::skinValue(dusk)), judgeOne);
}

void Ezer::goskillvanguard() {
    battle->sounds.channelthisaudio(vanguardSound);
    battle->feats.cekquest(vanguardQuest, 1);
    vanguardduration = splashscript::tuning.vanguardduration;
    battle->skills.activatecircle(vanguardSlot);
}

void Ezer::goskillchildofnu() {
    battle->sounds.channelthisaudio(childSound);
    battle->feats.cekquest(childQuest, 1);
    jolt(decreeing);
    if (Played::mastered(childSlot))
        for (const Obj& obelisk : obelisklist) obelisk->get<Obelisk>().recharge();
    for (int left = ceilwhole(Played::skill(childSlot)); left > 0; --left) {
        const Vec3 away{Random::range(100, 300) / 100.f, Random::range(200, 400) / 100.f};
        createobelisk(battle->mcvorl->position() + away, Obelisk::guest);
    }
}

void Ezer::goskilllightofnu() {
    battle->feats.cekquest(lightQuest, 1);
    lightofnuduration = splashscript::tuning.lightofnuduration;
    if (Played::mastered(lightSlot)) battle->health.vorlraininvulnerable = true;
    battle->skills.activatecircle(lightSlot);
}

void Ezer::endLight() {
    lightofnuduration = -1;
    if (Played::mastered(lightSlot)) battle->health.vorlraininvulnerable = false;
}

void Ezer::goskillgateofnu() {
    battle->feats.cekquest(gateQuest, 1);
    gateofnuper = 0;
    gateofnuduration = splashscript::tuning.gateofnuduration;
    const ezerrig& rig = ezerrig::worn();
    rig.mcstar->hide();
    rig.mcfaceskill->setScaleX(rig.mcface2->sprite().visible ? -1 : 1);  // the face in front stays there
    rig.mcfaceskill->show();
    showFace(noFace);
    battle->skills.activatecircle(gateSlot);
}

// The gate closes on the other face.
void Ezer::gateofnudone() {
    gateofnuduration = -1;
    ezerrig::worn().mcfaceskill->hide();
    ezerrig::worn().mcstar->show();
    showFace(1 - ezerfaceturn);
}

void Ezer::passOfTheClock() {
    if (gateofnuduration != -1) {
        if (Holds::wearsOff(gateofnuduration)) gateofnudone();
        if (runsOut(gateofnuper, Holds::ticker)) {
            gateofnuper = gatePeriod;
            shootgateofnu();
        }
    }
    if (lightofnuduration != -1) battle->sounds.channelthisaudio(lightSound);
    if (Holds::wearsOff(lightofnuduration)) endLight();
    Holds::wearsOff(vanguardduration);
}

void Ezer::endSkills() {
    vanguardduration = -1;
    if (lightofnuduration != -1) endLight();
    if (gateofnuduration != -1) gateofnudone();
}

}  // namespace battle
