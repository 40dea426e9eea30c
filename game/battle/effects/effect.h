#pragma once

#include "engine/engine.h"

#include <functional>
#include <source_location>

namespace battle {

struct EffectRow;

// What a caller knows and a row of the table cannot.
struct EffectCue {
    int jum = 1;                          // what a row's count calls "jum"
    Vec2 spread{};                        // the box, centred on the point and standing on it, of a row's `spot`
    Vec3 target{};                        // where a row's `aim` drifts to
    int pick = -1;                        // which of the row's templates; -1 any
    std::function<void(Object&)> each{};  // the last touch to every copy
};

// A row of content/tables/effects.yaml. Code names one by a constant at file level,
// `static const Effect puff{"createdusthere"};`, so that the checker knows of it.
class Effect {
public:
    Effect() = default;
    explicit Effect(const char* name, std::source_location place = std::source_location::current());
    static Effect named(const std::string& name);  // for names that come from other tables
    static bool exists(const std::string& name);
    explicit operator bool() const { return !name.empty(); }

    void play(Vec3 at, const EffectCue& cue = {}) const;

private:
    std::string name;
    mutable const EffectRow* row = nullptr;
};

}  // namespace battle
