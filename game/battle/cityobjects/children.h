#pragma once

#include "engine/engine.h"

namespace battle {

// What a direct child is to its destructible. Its name decides, and an unknown name is rubble.
enum class ChildRole {
    independent,  // a boss part or a panel: never touched
    rubble,       // hidden until the fall
    fitting,      // shown until the fall
    flag,
    overlay,
    drop,
    questMark,
    point,  // roof, window, door, muzzle: a place, never seen
};

ChildRole roleOf(const Object& child);

inline bool hasOneOf(const Object& object, std::initializer_list<Word> words) {
    return std::ranges::any_of(words, [&](const Word& word) { return object.nameHas(word); });
}

}  // namespace battle
