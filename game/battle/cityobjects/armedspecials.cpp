// Armed buildings with an entrance of their own. Only the goliath has its steps yet; the others stand and wait.
#include "game/battle/cityobjects/machines.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/tutorial.h"

namespace battle {

OPERATION(buildingscript, goliathonline);

namespace {

using Self = buildingscript;

void goliathWait(Self& self) {
    self.invulnerable = true;
    if (vorlWithin(self, 12)) battle->tutorial.activatebitbotfirst();
    if (!vorlWithin(self, 8)) return;
    self.object.setState(3);
    self.carbeha = "goliathcomedown";
}

void goliathComeDown(Self& self) {
    self.object.moveBy(0, -0.25f);
    if (self.object.y() > vorlY()) return;
    battle->sounds.channelthisaudio(29);
    sortthis(self.object);
    self.invulnerable = false;
    self.object.setState(2);
    self.carbeha = "goliathwaitonline";
}

const Behaviours<Self, Attack> steps{{"goliathwait", goliathWait}, {"goliathcomedown", goliathComeDown}};

}  // namespace

void buildingscript::goliathonline() {
    battle->sounds.channelthisaudio(156);
    resumeWith("waittoshoot");
    object.setState(0);
}

}  // namespace battle
