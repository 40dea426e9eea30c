#include "game/battle/bosses/fight.h"

#include "game/battle/bosses/bar.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/lists.h"
#include "game/battle/setup/pools.h"
#include "game/battle/setup/stage.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {
namespace {

constexpr int bossNumber = 2626;

std::map<int, BossRow>& rows() {
    static std::map<int, BossRow> all;
    return all;
}

}  // namespace

bool BossRow::enter(int city, const BossRow& row, Entries::Place place) {
    return Entries::claim("the boss of stage " + numText(city), place) && rows().emplace(city, row).second;
}

void BossRow::showTitle(buildingscript&) { battle->cinema.showbosstitleanimation(); }

const BossRow& BossRow::of(int city) {
    static const BossRow noBoss{};
    const auto found = rows().find(city);
    return found == rows().end() ? noBoss : found->second;
}

const BossRow& BossRow::current() { return of(currentStage()); }

void BossFight::createboss(Object& objroade) {
    const BossRow& row = BossRow::current();
    Object& object = spawn(Lists::mcbosslist[currentStage()]);
    row.create(enlist(object, row.hitPoints), objroade);
    if (row.sortsByHeight) sortthis(object);
}

buildingscript& BossFight::enlist(Object& object, int hitPoints) {
    mcboss = object;
    buildingscript& body = boss();
    if (object.hasCollider()) object.collider().setEnabled(false);
    body.tipe = "boss";
    body.hp = body.hptemp = hitPoints;
    body.buildingno = bossNumber;
    body.measure();
    battle->pools.buildinglist.add(object);
    return body;
}

void BossFight::skiptobossfight() {
    battle->bossbar.mcbosshpmader->show();
    bosstitlealreadyshown = onbossfight = true;
    battle->sounds.playbgm();
    battle->cinematicmode = false;
    battle->walking.cantwalk = false;
    BossRow::current().start(boss());
    if (BossRow::current().freeMovement) startFreeMovement();
    battle->hud.disableuibot(true);
}

void BossFight::startFreeMovement() {
    theVorl().goidle();
    battle->walking.createbtnpallet();
    battle->walking.onfreemovement = true;
}

void BossFight::playbosssound(bool play) { battle->sounds.soundbgmbossship->sound().keepPlaying(play); }

buildingscript& BossFight::boss() const { return mcboss->get<buildingscript>(); }

bool BossFight::is(const Object& thing, bool BossRow::*trait) const {
    return mcboss.get() == &thing && BossRow::current().*trait;
}

Object& BossFight::card() const { return *mcbosstitlelist->childNamed("mcbosstitle" + numText(currentStage() + 1)); }

Object& BossFight::trap(int number) { return *battle->lands.bossRoad().childNamed("mcroadtrap" + numText(number)); }

}  // namespace battle
