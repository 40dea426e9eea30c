// What Ezer gets from the dead: faith and health, the Taken, the Given and the Wrath of Nu.
#include "game/battle/loop/coins.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/ezer/ezer.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"

namespace battle {

namespace {

using enum Ezer::Mutation;
using enum Ezer::Skin;

const Template fxezertaken{"fxezertaken"}, fxezergiven{"fxezergiven"}, fxezerwave{"fxezerwave"};

enum Sound { takenSound = 201, wrathSound = 202, givenSound = 206 };

constexpr int waves = 10;
constexpr float waveSpeed = 0.08f, retrySeconds = 1;

void heal(float amount) {
    battle->health.kurangihpvorl(ceilwhole(amount));
    Health::sparkle("green");
}

int damageOf(Ezer::Mutation mutation) { return ceilwhole(Played::mutation(mutation)) * battle->coins.damageFactor(); }

void createtakeneffectonthis(Vec3 pos) {
    spawn(fxezertaken, pos);
    battle->health.kurangihpvorl(
        ceilwhole(battle->health.vorlhptemp * state::splashscript::tuning.ezertakenheal / 100));
}

void createezergiven(const Object& human) {
    battle->sounds.channelthisaudio(givenSound);
    spawn(fxezergiven, Ezer::heartOf(human)).get<hitcolliderscript>().damage = damageOf(theGiven);
}

void createnuwrath() {
    const vorlscript& vorl = theVorl();
    battle->sounds.channelthisaudio(wrathSound);
    for (int i = 0; i < waves; ++i) {
        vorl.mcclawpoint->setRotation(-90 + 180.f / waves * i);
        Object& wave = spawn(fxezerwave, vorl.mcclawpoint->position());
        hitcolliderscript& attack = Ezer::aimed(wave, vorl.mcclawpoint2->position(), waveSpeed);
        attack.selama = 999;
        attack.goezerwave(damageOf(wrathOfNu));
    }
}

}  // namespace

Vec3 Ezer::heartOf(const Object& human) {
    return human.position() + Vec3{0, human.hasSprite() ? human.sprite().height() / 4 : 0};
}

void Ezer::prepareHarvest() {
    if (Played::owns(theTaken)) ezertakenduration = ezertakendurationtemp = Played::mutation2(theTaken);
    theVorl().mclazerbarmader->setActive(Played::owns(wrathOfNu));
    if (!Played::owns(wrathOfNu)) return;
    nuwrathcdtemp = Played::mutation2(wrathOfNu);
    updateezernuwrath();
}

void Ezer::takeHumans() {
    if (ezertakenduration == -1 || battle->health.vorldead || !runsOut(ezertakenduration)) return;
    const List<Obj> people = battle->targets.mintatargetsucky("");
    ezertakenduration = people.empty() ? retrySeconds : ezertakendurationtemp;
    if (people.empty()) return;
    battle->sounds.channelthisaudio(takenSound);
    for (int i = 0; i < people.size() && i < ceilwhole(Played::mutation(theTaken)); ++i) {
        if (!people[i]) continue;
        createtakeneffectonthis(people[i]->position());
        people[i]->get<humanscript>().megothit(deadly, "");
    }
}

void Ezer::rewardKill(Object& human) {
    if (battle->health.vorldead) return;
    battle->skills.tambahivorlrage(ceilwhole(Played::mutation2(worship)));
    if (Played::wears(eclipse)) heal(Played::skinValue(eclipse));
    if (Played::owns(theGiven)) createezergiven(human);
    if (Played::owns(offering)) heal(Played::mutation(offering));
    if (!Played::owns(wrathOfNu)) return;
    if (++nuwrathcd >= nuwrathcdtemp) {
        createnuwrath();
        nuwrathcd = 0;
    }
    updateezernuwrath();
}

void Ezer::updateezernuwrath() const { theVorl().mclazerbar->setScaleX(nuwrathcd / nuwrathcdtemp); }

}  // namespace battle
