#include "engine/sound/film.h"

#include "engine/animation/animator.h"

namespace engine {

static const bool declared = ComponentType::of<Film>().declare("film", []() -> Component* { return new Film; });

void Film::awake() {
    if (object.hasAnimator()) object.animator().show(0, 0);
}

void Film::play() {
    stop();
    steps = 0;
    playing = every(frameSeconds, [this] {
        ++steps;
        if (object.hasAnimator()) object.animator().show(0, steps * frameSeconds * rate / std::max(1, frames - 1));
        if (frame() == frames - 1) stop();
    });
}

void Film::stop() { playing.stop(); }

int Film::frame() const { return std::min(frames - 1, static_cast<int>(steps * rate / 100)); }

}  // namespace engine
