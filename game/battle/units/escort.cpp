#include "game/battle/units/escort.h"

#include "game/battle/loop/health.h"
#include "game/battle/loop/march.h"
#include "game/battle/units/allies.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/unitsteps.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {
namespace {

void mount(humanscript& self, const char* then) {
    if (!battle->health.vorldead) self.object.setParent(*battle->mcvorl);
    self.face("right");
    self.behavior = then;
}

void hoverAlong(humanscript& self) {
    Escort::seat(self, hundredths(0, 149), theVorl().mchead->y() + self.paracposy);
    self.movespdxtemp = Escort::palletSpeed;
}

template <class Step>
void forEachAlly(Step step) {
    for (const List<Obj>* allies : {&battle->crowd.summonlist, &battle->crowd.mcwasplist})
        for (const Obj& ally : *allies)
            if (ally) step(ally->get<humanscript>());
}

}  // namespace

void Escort::blinkallningentopallet() { forEachAlly(takeAboard); }

void Escort::takeAboard(humanscript& ally) {
    const Ally::Step board = Ally::of(ally.tipe).board;
    ally.onpallet = true;
    (board ? board : hoverAlong)(ally);
    if (battle->march.onpallet) ally.object.setParent(*battle->mcvorl);
}

void Escort::seat(humanscript& self, float ahead, float y) {
    self.object.setPosition({vorlX() + ahead, y, battle->mcvorl->z()});
}

float Escort::deck() { return vorlY() - 0.55f; }

float Escort::rear() { return vorlX() + 1; }

bool Escort::leftBehind(const humanscript& self) { return self.object.x() < rear() && !self.onpallet; }

void Escort::goFront(humanscript& self, const char* then) { goFront(self, then, 2 + self.paracposy); }

void Escort::goFront(humanscript& self, const char* then, float lead) {
    runsOut(self.aspd);
    self.face("right");
    self.object.moveBy(2 * self.movespdxtemp, 0);
    if (self.object.x() <= vorlX() + lead) return;
    self.summontarget = {};
    self.behavior = then;
}

void Escort::goBack(humanscript& self, const char* then) {
    // One whom the ride has left behind catches up first, or it would ride along outside the picture.
    if (self.object.x() < vorlX() + self.paracposy - palletSpeed) {
        self.face("right");
        return self.object.moveBy(palletSpeed, 0);
    }
    self.face("left");
    self.object.moveBy(-self.movespdxtemp, 0);
    if (self.object.x() < vorlX() + self.paracposy) mount(self, then);
}

void Escort::goHome(humanscript& self, const char* then) {
    runsOut(self.aspd);
    const float seat = vorlX() + self.paracposy, away = seat - self.object.x();
    self.faceTowards(seat);
    self.object.moveBy(std::copysign(self.movespdxtemp, away), 0);
    if (std::abs(away) > self.movespdxtemp) return;
    self.onpallet = true;
    mount(self, then);
}

bool Escort::rides(const humanscript& self) { return self.object.parent() == battle->mcvorl.get(); }

bool Escort::missesTheRide(const humanscript& self) {
    return self.onpallet && !rides(self) && !battle->health.vorldead;
}

void Escort::letRidersOff() {
    forEachAlly([](humanscript& ally) {
        if (!rides(ally)) return;
        ally.object.setSortingLayer(ally.object.sortingLayer());  // else the deck would hide them
        ally.object.setParent(nullptr);
    });
}

int Escort::counted() {
    return static_cast<int>(std::ranges::count_if(
        battle->crowd.summonlist, [](const Obj& ally) { return ally && ally->get<humanscript>().paraccount; }));
}

void Escort::updateparacslot() {
    int left = counted();
    for (const Obj& icon : theVorl().mcsummonslotlist) icon->setState(left-- > 0);
}

}  // namespace battle
