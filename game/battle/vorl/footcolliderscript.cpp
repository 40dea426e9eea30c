#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/units/humanscript.h"

namespace battle {

// A foot of the vorl. It squashes the people and crushes the street objects that it comes down on.
class footcolliderscript : public Component {
    void entered(Object& other) override {
        if (humanscript* human = other.find<humanscript>()) {
            if (canBeSquashed(*human)) human->mezapskull(1);
        } else if (buildingscript* thing = other.find<buildingscript>(); thing && thing->tipe == "street") {
            thing->kurangihpku(999, object.position(), false, false, "mcfoot", 0);
        }
    }

    static bool canBeSquashed(const humanscript& human) {
        return !human.invulnerable && human.iminwhere == "street" && human.tipe != "knightram" &&
               human.tipe != "knightmounted1" && human.tipe != "angelblitz";
    }
};

COMPONENT(footcolliderscript);

}  // namespace battle
