#include "game/battle/cityobjects/rubblescript.h"

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/view.h"

namespace battle {

COMPONENT(rubblescript);

void rubblescript::enabled() {
    sortwait = every(1, [this] { step(); });
}

void rubblescript::picture() {
    constexpr float paling = 0.6f;  // seconds
    if (restsSince < 0) return;
    object.opacity = std::lerp(1.f, faintest, std::min(1.f, (World::frame() - restsSince) * frameSeconds / paling));
}

void rubblescript::step() {
    if (restsSince < 0 && object.hasBody() && object.body().resting()) restsSince = World::frame();
    if (object.hasCollider()) object.setOrder(orderAtHeight(object.collider().bounds().bottom));
    // A piece that started below its lane would fall for ever.
    if (object.x() < View::left() - 1 || object.y() < View::bottom() - 1) {
        if (!imbelongtobuilding) return cekmedestroy();
        object.body().fixed = true;
    }
    if (timer != -1 && --timer <= 0) cekmedestroy();
}

void rubblescript::hitthis(Object& objbuilding) {
    auto& building = objbuilding.get<buildingscript>();
    if (buildinghitted.contains(building.buildingno)) return;
    buildinghitted.add(building.buildingno);
    building.kurangihpku(damage, object.position(), false, false, object.name(), -1);
}

void rubblescript::cekmedestroy() {
    Object* holder = object.parent();
    if (!holder || holder->find<buildingscript>()) return object.destroy();  // an open manhole outlasts its lid
    // Pieces that went in this same frame are still among the children.
    const bool last = std::ranges::count_if(holder->inside(), &Object::alive) == 1;
    (last ? *holder : object).destroy();
}

void rubblescript::rememberPose() {
    imbelongtobuilding = true;
    home = object.localPosition();
    homeRotation = object.localRotation();
}

void rubblescript::restorePose() {
    object.hide();
    object.setLocalPosition(home);
    object.setLocalRotation(homeRotation);
    buildinghitted.clear();
    restsSince = -1;
    object.opacity = 1;
    if (!object.hasBody()) return;
    object.body().fixed = false;
    object.body().velocity = {};
    object.body().spin = 0;
}

}  // namespace battle
