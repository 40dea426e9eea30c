#pragma once

#include "engine/engine.h"

#include "game/state/progress.h"
#include "game/state/settings.h"

namespace state {

// Everything that is saved: the live state, or a copy of it on its way to or from a store.
// savedfields.h lists the fields.
struct Save : Progress, Settings {
    static Save live;

    static Save savenow();  // stamps the live state with the time, and copies it
    void makeLive() const;  // the live lists stay the same objects

    std::string bytes() const;  // in MS-NRBF
};

}  // namespace state
