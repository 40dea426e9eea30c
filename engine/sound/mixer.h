#pragma once

#include <string>

namespace engine {

// The sound device. Without one it does nothing; the game never learns from it what is playing.
class Mixer {
public:
    static constexpr int noVoice = -1;
    static void open();
    static void close();
    static void sceneChanged();  // when sounds have piled up, lets go of the silent ones
    static void playEffect(const std::string& clip, float volume, float delay);  // in seconds
    static int startSource(const std::string& clip, float volume, bool loop);
    static void setVolume(int voice, float volume);
    static void stopSource(int voice);
};

}  // namespace engine
