#pragma once

#include "engine/world/ref.h"

namespace engine {

// Sound effects. What is playing is counted in logic frames, with or without a sound device.
class Sound {
public:
    // Plays one of the clips at random. With a cap, the call is dropped while so many of its group sound.
    static bool play(const List<std::string>& clips, float volume, int group = -1, int cap = 0);
    static int playing(int group);
    static float seconds(const std::string& clip);
    static int timesPlayed(int group);  // since the run began

    // For the engine.
    static void openDevice();
    static void closeDevice();
    static void step();
    static void forget();
};

}  // namespace engine
