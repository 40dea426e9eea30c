#pragma once

#include "engine/engine.h"

namespace ui {

// The game's short sounds by number, from tables/sounds.tsv. Music and loops belong to their scenes.
class SoundTable {
public:
    struct Row {
        List<std::string> clips;  // one of them is drawn
        int cap = 0;              // how many may sound at once in a battle
    };
    static const List<Row>& soundlist();
    static float effectVolume();
    static void playthissound(int ke);  // without a cap; an unknown number plays nothing
};

}  // namespace ui
