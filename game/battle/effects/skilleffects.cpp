// The effects of skills, of bosses and of the deaths of special units. None of them deals damage.
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effectcues.h"
#include "game/battle/effects/effects.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/bosssteps.h"
#include "game/battle/loop/feats.h"
#include "game/battle/units/crowd.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/splashscript.h"
#include "game/ui/parentscript.h"

namespace battle {

using state::splashscript;

namespace rows {
EFFECT_ROW(createvasheerafrenzyfx);
EFFECT_ROW(createblightenergytail);
EFFECT_ROW(createtimeportalcube);
EFFECT_ROW(createiceshardtogolemhere);
EFFECT_ROW(createmidasonthis);
EFFECT_ROW(createvetteriswindfly);
EFFECT_ROW(palletrockright);
EFFECT_ROW(palletrock);
EFFECT_ROW(palletsmokeleft);
EFFECT_ROW(palletsmoke);
EFFECT_ROW(createbosspopspark);
EFFECT_ROW(createbossdeadwave);
EFFECT_ROW(creategodvillaindeadlight);
EFFECT_ROW(createboss1heal);
EFFECT_ROW(createminigamebombexplosion);
EFFECT_ROW(boss2turretdestroyed2);
EFFECT_ROW(createboss2turretdestroyed);
EFFECT_ROW(missileexplosion);
EFFECT_ROW(createfruitpart);
EFFECT_ROW(spikepart);
EFFECT_ROW(createwaspdeath);
EFFECT_ROW(createangeldeath);
EFFECT_ROW(createduckknightdie);
}  // namespace rows

PLAIN_EFFECT(createsinglemidasonthis);
PLAIN_EFFECT(createbosspop);
PLAIN_EFFECT(createminigamesplash);
PLAIN_EFFECT(createboss2cratedestroyed);
PLAIN_EFFECT(createboss2punchbroken);
PLAIN_EFFECT(createknightbanzaideath);

void Effects::createvasheerafrenzyfx() { rows::createvasheerafrenzyfx.play(battle->mcvorl->position()); }

void Effects::createblightenergytail(Vec3 start, Vec3 target) {
    rows::createblightenergytail.play(start, {.target = target});
}

void Effects::createtimeportalcube(Object& portal) {
    objportal = portal;
    rows::createtimeportalcube.play(portal.position(), {.target = portal.position()});
}

void Effects::createiceshardtogolemhere(Vec3 at) { rows::createiceshardtogolemhere.play(at, {.pick = Played::skin()}); }

void Effects::createmidasonthis(Object& object) {
    rows::createmidasonthis.play(object.position());
    const Vec2 box = spriteBox(object);
    const float spacing = 0.4f * quality();
    for (int column = 0; column < ceilwhole(box.x / spacing); ++column)
        for (int row = 0; row < ceilwhole(box.y / spacing); ++row)
            createsinglemidasonthis({object.x() - box.x / 2 + spacing * column, object.y() + spacing * row});
}

void Effects::createvetteriswindfly(Vec3 at) {
    const Vec3 foot = theVorl().mcfoot->position();
    rows::createvetteriswindfly.play({at.x, foot.y + 0.25f, foot.z});
}

void Effects::createpalletrockslide(Vec3 at, int slidedirection) {
    const Effect& rock = slidedirection == 1 ? rows::palletrockright : rows::palletrock;
    const Effect& smoke = slidedirection == -1 ? rows::palletsmokeleft : rows::palletsmoke;
    for (int i = 0; i < 2; ++i) (Random::half() ? rock : smoke).play(at, {.jum = slidedirection});
}

void Effects::createbosspopspark() {
    const Obj& instead = battle->bosssteps.popsAround;
    rows::createbosspopspark.play((instead ? instead : battle->fight.boss().mcrealbody)->position());
}

using ui::parentscript;
RELAY(buildingscript, createbosspopspark) { battle->effects.createbosspopspark(); }
RELAY(parentscript, createbosspopspark) { battle->effects.createbosspopspark(); }

void Effects::createbossdeadwave(Vec3 at) {
    const bool aloft = at.y > battle->mcvorl->y() + 0.5f;
    for (const float speed : {-0.1f, -0.08f, 0.1f, 0.08f}) {
        const auto sendOut = [speed, aloft](Object& wave) {
            if (speed > 0) wave.setScaleX(-1);
            wave.setState(aloft);
            wave.get<missilescript>().drift(speed, 0, 3);
        };
        rows::createbossdeadwave.play(at + Vec3{speed > 0 ? 0.5f : -0.5f, 0}, {.each = sendOut});
    }
}

void Effects::creategodvillaindeadlight() { rows::creategodvillaindeadlight.play(battle->fight.mcboss->position()); }

void Effects::createboss1heal(Vec3 at, std::string_view color) {
    const auto tint = [color](Object& sparkle) {
        Color& shown = sparkle.part("mc1")->sprite().color;
        if (color == "green") shown = Color::bytes(168, 240, 160);
        else if (color == "blue") shown = Color::bytes(160, 224, 255);
        else if (color == "yellow") shown = Color::bytes(255, 226, 122);
        else if (color == "white") shown = Color::white;
    };
    rows::createboss1heal.play(at, {.each = tint});
}

void Effects::createminigamebombexplosion(Object& object) {
    rows::createminigamebombexplosion.play(object.position(),
                                           {.each = [&](Object& blast) { blast.setScale(object.scale()); }});
}

void Effects::createboss2turretdestroyed(Vec3 at, int ke) {
    (ke == 2 ? rows::boss2turretdestroyed2 : rows::createboss2turretdestroyed).play(at);
}

void Effects::createboss2fakexeplosion(Vec3 at) {
    const auto beforeTheTrain = [](Object& blast) { blast.part("cloud")->setSortingLayer("before faces"); };
    rows::missileexplosion.play(at, {.each = beforeTheTrain});
}

void Effects::createfruitpart(Vec3 at, int tipe) {
    if (tipe == 1) rows::createfruitpart.play(at);
    else if (tipe == 2) rows::spikepart.play(at);
}

void Effects::createwaspdeath(Object& wasp) {
    rows::createwaspdeath.play(wasp.position());
    destroythiswasp(wasp);
}

void Effects::destroythiswasp(Object& wasp) {
    const int index = battle->crowd.mcwasplist.indexOf(wasp);
    if (index < 0) return;
    battle->crowd.mcwasplist.removeAt(index);
    wasp.destroy();
}

void Effects::createangeldeath(Object& unit) { rows::createangeldeath.play(unit.position()); }

void Effects::createduckknightdie(Vec3 at) {
    rows::createduckknightdie.play(at);
    battle->feats.addsecret(48, 1);
}

}  // namespace battle
