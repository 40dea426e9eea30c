#include "game/battle/cityobjects/rubblechildscript.h"

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/cityobjects/rubblescript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/sounds.h"

namespace battle {

COMPONENT(rubblechildscript);

void rubblechildscript::enabled() { cansound = Random::between(0, 100) <= 30 ? 1 : -1; }

void rubblechildscript::entered(Object& other) {
    if (!battle) return;
    const bool water = object.nameHas("mcwater");
    if (water || object.nameHas("fxblackcoatdrop")) {
        if (!other.nameHas("mcroad" + numText(dotoroad))) return;
        if (water) battle->effects.createrainsplash(object.position());
        else battle->effects.createblackcoatsplash(object.position());
        const auto* piece = object.find<rubblescript>();
        if (piece && piece->imbelongtobuilding) return object.hide();  // its house bursts again in its next life
        return object.destroy();
    }
    if (cansound == 1) {
        cansound = 0;
        battle->sounds.channelthisaudio(10);
    }
    const auto* building = other.find<buildingscript>();
    if (!building || building->hp < 1) return;
    auto* piece = object.find<rubblescript>();
    (piece ? *piece : object.parent()->get<rubblescript>()).hitthis(other);
}

}  // namespace battle
