#pragma once

#include <cstdint>
#include <functional>

namespace engine {

class Component;

inline constexpr float frameSeconds = 0.01f;
int framesOf(float seconds);  // how many logic frames a wait lasts

// The handle of a timed routine. Overwriting or dropping it does not stop the routine; stopping an
// empty or ended one is harmless, also from inside its own step.
class Routine {
public:
    void stop() const;
    bool running() const;
    explicit operator bool() const { return running(); }
    void setPeriod(float seconds) const;  // for the waits that begin from now on
    static Routine current();             // the one whose step is running: Routine::current().stop()

private:
    friend class Routines;
    uint32_t slot = 0, life = 0;
};

// The world's timetable.
class Routines {
public:
    static Routine start(Component& owner, float seconds, bool repeats, std::function<void()> step);
    static void runDue();
    static void forget();
};

}  // namespace engine
