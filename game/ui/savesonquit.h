#pragma once

#include "engine/engine.h"

namespace ui {

// Saves when the window is closed on its scene. Den and battle do so themselves.
class savesonquit : public Component {
public:
    static void save();  // also what the quit buttons outside the battle do

private:
    void quitting() override { save(); }
};

}  // namespace ui
