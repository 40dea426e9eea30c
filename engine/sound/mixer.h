#pragma once

#include <string>

namespace engine {

// The sound device, which may come and go: tunes and loops then go on where they would be by now.
// The game never learns from it what is playing.
class Mixer {
public:
    static constexpr int noVoice = -1;
    static void open();
    static void close();
    static void sceneChanged();  // when sounds have piled up, lets go of the silent ones
    static void playEffect(const std::string& clip, float volume, float delay);  // in seconds
    static int startSource(const std::string& clip, float volume, bool loop);
    static void setVolume(int source, float volume);
    static void stopSource(int source);
};

}  // namespace engine
