#include "game/battle/setup/vorlspawn.h"

#include "game/battle/armaments/loadout.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/lists.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/handover.h"
#include "game/state/skinlooks.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

using state::splashscript;

const Template mcsummonslot{"mcsummonslot"};

}  // namespace

void VorlSpawn::generatevorl() {
    const int vorl = splashscript::handover.vorlused;
    const float x = BossRow::current().arena == BossRow::wholeStage ? View::centre() - 3 : View::vorlPlace();
    battle->mcvorl = spawn(Lists::mcvorllist[vorl], {x, View::ground() + vorlposy});
    splashscript::skinlooks.dress(*battle->mcvorl, vorl, Played::skin());
    Moves::current().equip();
    theVorl().gowalk();
    sortthis(*theVorl().mcfoot);
    room<Loadout>().loadarmament();
}

void VorlSpawn::addSummonPlaces(Object& holder, float count) {
    constexpr int perRow = 5;
    constexpr float spacing = 0.125f;
    vorlscript& body = theVorl();
    paracmax = ceilwhole(count);
    for (int i = 0; i < paracmax; ++i) {
        const Vec3 offset{spacing * (i % perRow), -spacing * (i / perRow)};
        body.mcsummonslotlist.add(spawn(mcsummonslot, body.mcsummonslotpoint->position() + offset, holder));
    }
}

}  // namespace battle
