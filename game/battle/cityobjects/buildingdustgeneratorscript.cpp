#include "game/battle/cityobjects/buildingdustgeneratorscript.h"

#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/sounds.h"

namespace battle {

COMPONENT(buildingdustgeneratorscript);
OPERATION(buildingdustgeneratorscript, generatesparks);

namespace {

constexpr float spacing = 0.5f;

bool mostly() { return Random::below(100) <= 60; }

Vec3 near(Vec3 point) { return point + Vec3{thousandths(-300, 299), thousandths(-300, 299)}; }

}  // namespace

void buildingdustgeneratorscript::start() {
    generatesparks();
    generatedust();
}

Vec3 buildingdustgeneratorscript::pointOnRow() const {
    return near(mckiri->position() + Vec3{(mckanan->x() - mckiri->x()) * hundredths(0, 99), 0});
}

void buildingdustgeneratorscript::generatedust() {
    Effects& effects = battle->effects;
    for (int k = 0; k < sebanyakx; ++k) effects.createdusthere(mckiri->position() + Vec3{k * spacing, 0});
    if (mostly()) {
        const Vec3 glow = pointOnRow();
        for (int left = ceilwhole(5.0 / Effects::quality()); left > 0; --left)
            effects.createfxdustlighting1(near(glow));
    }
    if (mostly()) effects.createfxdustlightinggenerator(near(pointOnRow()));

    if (++index >= sebanyaky) return object.destroy();
    mckiri->setY(std::max(mckiri->y() - spacing, object.y()));
    after(0.25f, [this] {
        battle->sounds.channelthisaudio(8);
        generatedust();
    });
}

void buildingdustgeneratorscript::generatesparks() {
    every(Effects::quality() * 0.05f, [this] {
        if (mostly()) battle->effects.createelectricsparkshere(pointOnRow());
    });
}

}  // namespace battle
