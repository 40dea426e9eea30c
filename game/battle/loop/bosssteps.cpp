#include "game/battle/loop/bosssteps.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/stageend.h"
#include "game/battle/loop/tick.h"
#include "game/battle/loop/tutorial.h"
#include "game/battle/loop/view.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {

using state::splashscript;

void BossSteps::deathPops() {
    if (bossdeadpoptime == -1 || !due(bossdeadpoptime, 0.15f)) return;
    const auto& area = BossRow::current().pops;
    const buildingscript& boss = battle->fight.boss();
    const Vec3 centre = (area.fromBody ? *boss.mcrealbody : boss.object).position();
    const Vec3 offset{Random::between(area.left, area.right) / 100.f, Random::between(area.bottom, area.top) / 100.f};
    battle->effects.createbosspop(popsAround ? popsAround->position() + offset * 0.3f : centre + offset);
}

void BossSteps::portalFlight() {
    Tutorial& tutorial = battle->tutorial;
    if (tutorial.flewtotimeportal != 0 && tutorial.flewtotimeportal != 1) return;
    Object& corpse = *battle->health.objvorldead;
    Object& baby = *corpse.part("mc1");
    if (tutorial.flewtotimeportal == 0) {
        state::Flight& flight = tutorial.flewtotimeportalspd;
        corpse.moveBy(flight.x, flight.y);
        for (const Obj& part : corpse.children())  // the floor keeps the remains, and the baby's shadow
            if (part != &baby) part->moveBy(part->nameHas("mcbabyshadow") ? 0 : -flight.x, -flight.y);
        if (runsOut(flight.seconds)) tutorial.flewtotimeportal = 1;
        return;
    }

    baby.setScale(baby.scale() - Vec2{0.01f, 0.01f});
    if (baby.scale().x > 0.4f) return;
    baby.hide();
    const int vorl = splashscript::handover.vorlused;
    splashscript::handover.donetutorialyea = true;
    splashscript::progress.vorldonetutorial[vorl] = 1;
    splashscript::progress.vorllevel[vorl] = 1;
    battle->stageend.gotransisinow("upgrade");
    tutorial.flewtotimeportal = 2;
    battle->tick.camerawait.stop();
}

void BossSteps::prisonBars() {
    int& phase = battle->tutorial.prisonbardestroyed;
    Object& fog = *battle->view.mcfogofwar;
    if (phase == 0) {
        // Behind the last bar, since nothing at or beyond the fog can be hit.
        const List<Obj> bars = Tutorial::standingBars();
        float edge = View::left();
        for (const Obj& bar : bars) edge = std::max(edge, bar->x() + bar->get<buildingscript>().widthe);
        if (!bars.empty()) fog.setX(edge);
    } else if (phase == 1) {
        Vec3 place = fog.localPosition();
        place.x = std::min(place.x + 0.1f, View::fogofwardistance);
        fog.setLocalPosition(place);
        if (place.x == View::fogofwardistance) phase = 2;
    }
}

}  // namespace battle
