// The wizards who walk up to the third boss and hold a beam on it. What that does is the boss's business.
#include "game/battle/bosses/fight.h"
#include "game/battle/loop/angles.h"
#include "game/battle/units/deaths.h"
#include "game/battle/units/unitsteps.h"

namespace battle {
namespace {

constexpr float walkingStep = 0.02f, beamLength = 11;

void aimAt(humanscript& self, const Object& boss) {
    const Sprite& body = boss.sprite();
    const Vec3 spot =
        boss.position() + Vec3{body.width() * (hundredths(10, 89) - 0.5f), body.height() * hundredths(10, 89)};
    self.mcwizlazercore->setPosition(spot);
    for (const Obj& part : {self.mcwizlazermader, self.mctest}) part->setRotation(askangle(part->position(), spot));

    // The holder cuts the beam to its length; the beam steps out meanwhile, so that it is not squeezed.
    self.mcwizlazer->setParent(*self.mcwizlazercanvas);
    self.mctest->setScaleX((spot - self.mctest->position()).xy().length() / beamLength);
    self.mcwizlazermader->setScale(self.mctest->scale());
    self.mcwizlazer->setParent(*self.mcwizlazermader);
}

void cast(humanscript& self, const Object& boss) {
    const std::string& wish = boss.get<buildingscript>().boss1beha;
    if (wish == "boss3bluesummonwizard" || wish == "boss3greensummonwizard") return;  // it waits for the others
    const bool green = wish == "boss3greenforeverwait";
    if (!green && wish != "boss3blueforeverwait") return self.wizardbye();
    self.mcshootfxmader->show();
    become(self, "wizardcast", green ? 4 : 3);
    for (const Obj& part : {self.mcwizlazercore, self.mcwizlazerend, self.mcwizlazer}) part->setState(green);
    aimAt(self, boss);
}

void come(humanscript& self) {
    const Obj boss = battle->fight.mcboss;
    if (!boss) self.wizardbye();
    else if (boss->x() > self.object.x() - self.soldierrange) cast(self, *boss);
    else self.object.moveBy(-walkingStep, 0);
}

void waitToLeave(humanscript& self) {
    if (timeOut(self)) self.behavior = "wizardbye";
}

void leave(humanscript& self) {
    self.mcshootfxmader->hide();
    self.face("right");
    self.object.setState(0);
    self.object.moveBy(walkingStep, 0);
    if (self.object.x() >= View::right() + 1) battle->deaths.destroythishuman(self.object);
}

void getUp(humanscript& self) {
    self.object.setState(0);
    self.wizardcometh();
}

const GettingUp ways{{"wizard", getUp}};

const Behaviours<humanscript> rows{{"wizardcometh", come}, {"wizardwaitbye", waitToLeave}, {"wizardbye", leave}};

}  // namespace

void humanscript::wizardcometh() {
    behavior = "wizardcometh";
    face("left");
}

void humanscript::wizardbye() {
    mcshootfxmader->hide();
    behaviortime = 1;
    behavior = "wizardwaitbye";
}

}  // namespace battle
