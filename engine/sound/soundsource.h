#pragma once

#include <string>

namespace engine {

// Music or a loop on an object. It falls silent when the object is deactivated or destroyed.
class SoundSource {
public:
    SoundSource() = default;
    SoundSource(const SoundSource&) = delete;
    SoundSource& operator=(const SoundSource&) = delete;
    ~SoundSource() { stop(); }

    std::string clip;
    bool loop = false;
    float volume = 1;  // may be changed while it plays; above 1 counts as 1
    void play();       // from the beginning
    void stop();
    void keepPlaying(bool wanted = true);  // goes on without a new beginning, or stops
    bool isPlaying() const;

private:
    friend class Sound;
    long endFrame = -1;
    int voice = -1;
};

}  // namespace engine
