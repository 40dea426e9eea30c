#pragma once

#include "engine/engine.h"

namespace ui {

// Gives a label one of the interface texts, in the player's language: `caption: {text: 45}`.
class caption : public Component {
public:
    FIELD(int, text, 0);

    static void reloadlanguage();  // relabels the whole scene

private:
    void awake() override;
    static void relabel(Object& object);
};

}  // namespace ui
