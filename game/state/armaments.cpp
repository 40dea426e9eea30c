#include "game/state/armaments.h"

#include "game/state/tuning.h"

namespace state {

void Armaments::load() {
    *this = {};
    for (const Data armament : Content::table("armaments")) {
        List<float> effect = armament["armamenteffect"].numbers();
        if (const std::string& divided = armament["divides"].text(); divided != "-")
            for (float& value : effect) value = Tuning::constant(divided) / value;
        armamenteffect.add(std::move(effect));
        armamentedata.add({armament["aspd"].number(), armament["msx"].number(), armament["range"].number(),
                           armament["mount"].number()});
    }
}

}  // namespace state
