#pragma once

#include "engine/animation/animator.h"
#include "engine/drawing/sprite.h"

#include <map>

namespace engine {

// One property of one part that some clip of a table moves.
struct Channel {
    enum class Kind { pose, art, color, visible, active };
    int target = 0;  // into StateTable::targets
    Kind kind = Kind::pose;
    float Pose::*member = nullptr;
    Color rest;  // numbers and flags use r only
    const Picture* restPicture = nullptr;
};

struct Track {
    enum class Ease { smooth, linear, in, out, back, step };
    struct Key {
        float time;
        Color value;
    };
    Color at(float time) const;

    int channel = 0;
    Ease ease = Ease::smooth;
    std::vector<Key> keys;
};

struct Clip {
    enum class Ending { hold, destroy, hide };
    struct Event {
        float time;
        std::string operation;
        int number;
    };
    bool moves(int channel) const;

    float length = 0, blend = 0;
    bool loop = false, hasNext = false;
    bool staggered = false;  // each object begins the loop at a moment of its own
    int next = 0;
    Ending ending = Ending::hold;
    std::vector<Track> tracks;
    std::vector<Event> events;
    std::vector<EnterBehaviour::Function> enter;
};

// The `states` of an object, read once.
struct StateTable {
    explicit StateTable(const Blueprint& owner);
    const Clip* find(int state, int second) const;

    std::string secondName;
    std::vector<std::string> targets;  // paths of parts; empty for the object itself
    std::vector<Channel> channels;

private:
    Clip readClip(Data data, const Blueprint& owner);
    int channelFor(const std::string& track, const Blueprint& owner);
    std::map<std::pair<int, int>, Clip> clips;
    std::map<std::string, int> channelNumbers;
};

}  // namespace engine
