#pragma once

#include "engine/engine.h"

namespace ui {

// A row of tables/clicks.yaml: what the buttons of one name do.
struct Click {
    enum class Manner { plain, still, smash, selectable, tooltip, tile, card, knob, step };

    std::string name;
    bool pattern = false;  // also takes every name that contains it
    int sound = -1;
    std::string component, operation;
    std::string argument;  // a number, "digit", "ke" or "parent ke"
    std::string word;
    std::string over, press, leave;  // operations of the same component, all optional
    Manner manner = Manner::plain;
};

// From a button's name to its sound and its operation.
class Clicks {
public:
    static const Click* find(std::string_view name);  // null for an unknown name
    static void dispatch(const Click& row, Object& button);

    // For an operation that takes a word, such as the scene that `toselection` leaves for.
    static const std::string& word(const Call& call);
};

}  // namespace ui
