#include "game/battle/setup/stats.h"

#include "game/battle/loop/health.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/state/handover.h"
#include "game/state/secrets.h"
#include "game/state/skills.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"

namespace battle {
namespace {

using state::splashscript;

constexpr auto decoration = Played::decoration;
constexpr auto mutation = Played::mutation;
constexpr auto mutation2 = Played::mutation2;
constexpr auto skin = Played::skinValue;

const state::Tuning& tuning = splashscript::tuning;
state::Handover& handover = splashscript::handover;

int up(float value) { return ceilwhole(value); }

void addPercent(float& value, float percent) { value += value * percent / 100; }

// One function a vorl: what it adds to its base health and rage, and what its two attacks do and cost.

void ragezilla(Stats& stats, float& hp, float& rage) {
    hp += decoration(1) + decoration(7) + decoration(14);
    addPercent(hp, decoration(13));
    rage += mutation(8) + decoration(9);
    stats.vorlarmor += up(mutation(1) * 100) + decoration(4) + decoration(8);
    stats.vorlbonusptsgained += decoration(5);
    stats.vorlskillcdfaster += decoration(12) / 100.f;
    handover.expmultipliergained += decoration(6);
    handover.clawdamage = up(decoration(0) + mutation(5));
    handover.zapdamage = up(decoration(10) + mutation(6));
    handover.meleecost = tuning.clawcost;
}

void azurath(Stats& stats, float& hp, float& rage) {
    hp += decoration(15) + mutation(3) + mutation(9) + decoration(0);
    rage += mutation(9) + decoration(4);
    stats.vorlarmor += up(mutation(4)) + up(skin(2)) + up(skin(3)) + decoration(1) + decoration(11);
    stats.vorlbonusptsgained += decoration(13);
    handover.expmultipliergained += decoration(14);
    handover.zapdamage = up(mutation2(5));
    handover.zapcost = tuning.hailcost;
}

void doomterra(Stats& stats, float& hp, float& rage) {
    hp += decoration(1) + decoration(9) + decoration(4);
    rage += decoration(13);
    stats.vorlarmor += up(skin(5)) + decoration(8) + decoration(5);
    stats.vorlbonusptsgained += decoration(12);
    stats.vorlskillbonusdamage += skin(9) / 100;
    handover.expmultipliergained += decoration(14);
    handover.clawdamage = up(decoration(0) + decoration(11) + mutation(7));
    handover.zapdamage = up(mutation(1));
    handover.meleecost = tuning.treestompcost;
}

void vetteris(Stats& stats, float& hp, float& rage) {
    hp += decoration(6) + decoration(10);
    addPercent(hp, decoration(13));
    rage += up(mutation(8)) + decoration(11);
    stats.vorlarmor += decoration(0) + up(skin(6)) + decoration(4) + decoration(9);
    stats.vorlbonusptsgained += decoration(12);
    handover.expmultipliergained += decoration(2);
    handover.zapdamage = up(mutation(6)) + up(skin(4)) + decoration(8);
    handover.zapcost = tuning.vetteristuskcost;
}

void nullisar(Stats& stats, float& hp, float& rage) {
    hp += decoration(3);
    addPercent(hp, decoration(12));
    rage += up(mutation(1)) + decoration(8) + decoration(9);
    stats.vorlarmor += decoration(4) + up(mutation(10));
    stats.nullisarspikeenabled = Played::owns(10);
    stats.vorlbonusptsgained += decoration(11);
    handover.expmultipliergained += decoration(14);
    handover.zapdamage = up(mutation(6)) + decoration(1) + decoration(7) + up(skin(2));
    handover.zapcost = 0;
}

void nebular(Stats& stats, float& hp, float& rage) {
    hp += decoration(0) + decoration(3) + decoration(13);
    addPercent(hp, decoration(7));
    rage += up(mutation(0)) + skin(2) + decoration(6) + decoration(10);
    stats.vorlarmor += decoration(4);
    stats.vorlbonusptsgained += decoration(10);
    stats.vorlskillbonusdamage += skin(9) / 100;
    stats.vorlskillcdfaster += skin(6) / 100 + decoration(8) / 100.f;
    handover.expmultipliergained += decoration(1);
    handover.clawdamage = up(mutation(5));
    handover.zapdamage = up(mutation(1)) + decoration(5) + up(skin(5)) + decoration(11);
    handover.zapcost = 1;
}

void goldking(Stats& stats, float& hp, float& rage) {
    hp += up(mutation(8)) + decoration(0) + decoration(3);
    rage += up(mutation2(9)) + decoration(5);
    addPercent(rage, decoration(12));
    stats.vorlarmor += up(mutation(7)) + up(skin(2)) + decoration(1) + decoration(9);
    stats.vorlbonusptsgained += decoration(13);
    stats.vorlskillcdfaster += decoration(10) / 100.f;
    handover.expmultipliergained += decoration(11);
    handover.clawdamage = up(mutation(1)) + decoration(8);
    handover.zapdamage = up(mutation(2)) + decoration(14);
    handover.meleecost = tuning.punchcost;
    handover.zapcost = tuning.spearcost;
}

void ano(Stats& stats, float& hp, float& rage) {
    hp += up(mutation(5)) + decoration(6) + decoration(11) + decoration(14);
    rage += decoration(3);
    stats.vorlarmor += up(mutation2(5)) + decoration(10) + up(skin(9));
    stats.vorlbonusptsgained += decoration(13);
    stats.vorlskillcostreduction += decoration(7) / 100.f;
    handover.expmultipliergained += decoration(9);
    handover.clawdamage = up(mutation(4)) + up(skin(5));
    handover.zapdamage = up(mutation(0)) + decoration(4) + decoration(12);
    handover.zapcost = tuning.hadokencost;
}

void ezer(Stats& stats, float& hp, float& rage) {
    hp += decoration(2) + decoration(12);
    addPercent(hp, decoration(5));
    rage += up(mutation(8)) + decoration(3) + decoration(7);
    stats.vorlarmor += up(mutation(10)) + decoration(8) + decoration(13);
    stats.vorlbonusptsgained += decoration(9);
    handover.expmultipliergained += decoration(11);
    handover.zapdamage = up(mutation(0)) + decoration(0) + decoration(10);
    handover.zapcost = tuning.ezerlazercost;
}

constexpr std::array additions{ragezilla, azurath, doomterra, vetteris, nullisar, nebular, goldking, ano, ezer};

// Its effect once its secret is complete, else 0. Stickers count from 1.
int sticker(int number) {
    static const List<int> secrets{0, 1, 2, 3, 4, 5, 15, 48, 49, 50, 51, 52};
    return splashscript::secrets.complete(secrets[number - 1]) ? tuning.stickereffect[number - 1] : 0;
}

}  // namespace

void Stats::derive() {
    const int vorl = handover.vorlused;
    const float level = splashscript::progress.vorllevel[vorl];
    const state::Skills& base = splashscript::skills;
    float& hp = battle->health.vorlhp;
    float& rage = battle->skills.vorlrage;
    hp = base.vorlhpbase[vorl] + level * base.vorlbonushpperlevel[vorl];
    rage = base.vorlragebase[vorl] + level * base.vorlbonusrageperlevel[vorl];

    // The shared state outlives the battle: a vorl without a claw must not keep the last one's.
    handover.clawdamage = handover.meleecost = 0;
    handover.zapcost = tuning.ragezillazapcost;
    additions.at(vorl)(*this, hp, rage);
    battle->health.vorlhptemp = hp;
    battle->skills.vorlragetemp = rage;
}

void Stats::applyStickers() {
    vorlbonusptsgained += sticker(1) / 100.f;
    handover.expmultipliergained += sticker(2) / 100.f;
    addPercent(battle->health.vorlhp, sticker(3));
    addPercent(battle->skills.vorlrage, sticker(4));
    vorlarmor += sticker(5);
    for (int* damage : {&handover.zapdamage, &handover.clawdamage}) *damage += up(*damage * sticker(6) / 100.f);
    vorlskillbonusdamage += sticker(7) / 100.f;
    vorlskillcostreduction += sticker(8) / 100.f;
    vorlskillcdfaster += sticker(9) / 100.f;
    vorlpetdamage += sticker(10) / 100.f;
    vorlpetspeed += sticker(11) / 100.f;
    vorlhptickbonus += sticker(12);
}

void Stats::fillHealthAndRage() {
    float& rage = battle->skills.vorlrage;
    rage += rage * vorlmpbonus;
    battle->skills.vorlragetemp = rage;

    float& hp = battle->health.vorlhp;
    hp += vorlhpbonusstatic;
    hp += hp * vorlhpbonus;
    battle->health.vorlhptemp = hp;
}

}  // namespace battle
