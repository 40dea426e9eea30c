#include "game/frontend/qvlogoscript.h"

#include "game/state/splashscript.h"

namespace frontend {

COMPONENT(QVlogoscript);

static constexpr float logoLoudness = 0.8f;

void QVlogoscript::go(std::function<void()> whenDone) {
    after(1, [this] { mcbase1tutuper->setState(1); });
    after(1.075f, [this] { mcbase2tutuper->setState(1); });
    after(2.075f, [this] { mclogo->setState(1); });
    after(4.075f, [this] {
        object.sound().volume = state::splashscript::settings.vorlvolsfx / 100 * logoLoudness;
        object.sound().play();
        state::splashscript::playlumvik("GrumvollTamvoLogo");
        mclogolight->setState(1);
    });
    after(8.075f, [this, whenDone = std::move(whenDone)] {
        whenDone();
        object.hide();
    });
}

}  // namespace frontend
