#include "game/battle/setup/vorlspawn.h"

#include "game/battle/armaments/loadout.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/lists.h"
#include "game/battle/setup/setup.h"
#include "game/battle/setup/stats.h"
#include "game/battle/units/deaths.h"
#include "game/battle/vorl/ano/ano.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/ezer/ezer.h"
#include "game/battle/vorl/goldking/goldking.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/nebular/nebular.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vetteris/vetteris.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/handover.h"
#include "game/state/skinlooks.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

using state::splashscript;

constexpr auto mutation = Played::mutation;
constexpr auto mutation2 = Played::mutation2;
constexpr auto ownsMutation = Played::owns;
constexpr auto skin = Played::skinValue;
constexpr auto skinWorn = Played::skin;

const Template mcsummonslot{"mcsummonslot"};

}  // namespace

void VorlSpawn::generatevorl() {
    static constexpr std::array equip{&VorlSpawn::equipRagezilla, &VorlSpawn::equipAzurath,  &VorlSpawn::equipDoomterra,
                                      &VorlSpawn::equipVetteris,  &VorlSpawn::equipNullisar, &VorlSpawn::equipNebular,
                                      &VorlSpawn::equipGoldking,  &VorlSpawn::equipAno,      &VorlSpawn::equipEzer};
    const int vorl = splashscript::handover.vorlused;
    const float x = currentStage() == Stage::halloween ? View::centre() - 3 : View::vorlPlace();
    battle->mcvorl = spawn(Lists::mcvorllist[vorl], {x, View::ground() + vorlposy});
    splashscript::skinlooks.dress(*battle->mcvorl, vorl, skinWorn());
    (this->*equip.at(vorl))();
    theVorl().gowalk();
    if (vorl == 0) sortthis(*theVorl().mchand);
    sortthis(*theVorl().mcfoot);
    room<Loadout>().loadarmament();
}

void VorlSpawn::equipRagezilla() {
    vorlscript& body = theVorl();
    body.mcrageshield = spawn(Lists::fxrageshieldlist[skinWorn()], body.object.toWorld({0.46f, -0.21f}), body.object);
    body.mcrageshield->hide();
    battle->stats.vorlarmor += skin(1);
}

void VorlSpawn::equipAzurath() { battle->stats.vorlhpregenbonus += skin(1); }

void VorlSpawn::equipDoomterra() { battle->stats.vorltreesmashbonusatk += skin(1); }

void VorlSpawn::equipVetteris() { room<Vetteris>().equip(); }

void VorlSpawn::equipNullisar() {
    vorlscript& body = theVorl();
    body.mcspines->part("mcquills")->setActive(ownsMutation(10));

    paracmax = ceilwhole(mutation(0));
    addSummonPlaces(*body.mchead);
}

void VorlSpawn::equipNebular() { room<Nebular>().equip(); }

void VorlSpawn::equipGoldking() { room<Goldking>().equip(); }

void VorlSpawn::equipAno() {
    vorlscript& body = theVorl();
    room<Ano>().equip();
    paracmax = ceilwhole(mutation2(7));
    addSummonPlaces(*body.mcparent);
}

void VorlSpawn::equipEzer() { room<Ezer>().equip(); }

void VorlSpawn::addSummonPlaces(Object& holder) const {
    constexpr int perRow = 5;
    constexpr float spacing = 0.125f;
    vorlscript& body = theVorl();
    for (int i = 0; i < paracmax; ++i) {
        const Vec3 offset{spacing * (i % perRow), -spacing * (i / perRow)};
        body.mcsummonslotlist.add(spawn(mcsummonslot, body.mcsummonslotpoint->position() + offset, holder));
    }
}

}  // namespace battle
