// The armaments that only add to the vorl's stats, or to the other companions'.
#include "game/battle/armaments/armamentscript.h"
#include "game/battle/setup/stats.h"
#include "game/battle/units/deaths.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

using Entry = Armament::Entry;

template <float Stats::*stat>
void adds(Armament& kind) {
    kind.bonus = [](float effect) { battle->stats.*stat += effect; };
}

template <int Deaths::*reward>
void paysForEachKill(Armament& kind) {
    kind.bonus = [](float effect) { battle->deaths.*reward += ceilwhole(effect); };
}

template <float Stats::*stat>
void fluttersAndAdds(Armament& kind) {
    adds<stat>(kind);
    kind.group = Armament::Group::flying;
    kind.height = Armament::Height::nearTheHead;
}

void orchidCharm(Armament& kind) {
    kind.bonus = [](float effect) { state::splashscript::handover.expmultipliergained += effect; };
}

void shieldWall(Armament& kind) {
    kind.bonus = [](float effect) { battle->stats.vorlreflectchance += ceilwhole(effect); };
}

// It chases, and never strikes.
void blightBat(Armament& kind) {
    fluttersAndAdds<&Stats::vorlpetdamage>(kind);
    kind.bobs = true;
    kind.idle = armamentscript::search;
}

void shaman(Armament& kind) {
    kind.group = Armament::Group::walking;
    kind.bonus = [](float percent) { battle->stats.vorlpetspeed += percent / 100; };
}

const Entry entries[]{{Armament::woodBug, adds<&Stats::vorlarmor>},
                      {Armament::butterfly, fluttersAndAdds<&Stats::vorlskillbonusdamage>},
                      {Armament::fangWasp, fluttersAndAdds<&Stats::vorlattackbonusdamage>},
                      {Armament::redEgg, adds<&Stats::vorlhpbonus>},
                      {Armament::greenEgg, adds<&Stats::vorlskillcdfaster>},
                      {Armament::blueEgg, adds<&Stats::vorlmpbonus>},
                      {Armament::rainbowStar, adds<&Stats::vorlhpbonusstatic>},
                      {Armament::powerPack, adds<&Stats::vorlattackbonusdamagestatic>},
                      {Armament::azureCharm, adds<&Stats::vorlbonusptsgained>},
                      {Armament::orchidCharm, orchidCharm},
                      {Armament::swordBanner, paysForEachKill<&Deaths::vorlhealhpperhuman>},
                      {Armament::shieldBanner, paysForEachKill<&Deaths::vorlhealmpperhuman>},
                      {Armament::shieldWall, shieldWall},
                      {Armament::ancientPlant, adds<&Stats::vorlhptickbonus>},
                      {Armament::treasureBox, adds<&Stats::vorlmptickbonus>},
                      {Armament::blightBat, blightBat},
                      {Armament::shaman, shaman}};

}  // namespace
}  // namespace battle
