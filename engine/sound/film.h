#pragma once

#include "engine/world/component.h"

namespace engine {

// A video: the clip of its object's state 0, with a frame counter. In data: `film: {frames: 90}`.
class Film : public Component {
public:
    FIELD(int, frames, 90);
    FIELD(float, rate, 30);
    void play();
    void stop();
    bool isPlaying() const { return playing.running(); }
    int frame() const;  // the last one, frames - 1, stays readable
    int frameCount() const { return frames; }

private:
    void awake() override;
    Routine playing;
    int steps = 0;
};

}  // namespace engine
