#include "game/trailers/capture.h"

#include "game/state/belongings.h"
#include "game/state/splashscript.h"
#include "game/state/startup.h"
#include "game/ui/parentscript.h"
#include "game/ui/soundtable.h"

namespace trailers {

using state::splashscript;
using ui::parentscript;

static constexpr const char* names[]{"rise", "choose", "halloween", "mutation", "primeval", "title", "skin"};
static constexpr int filmWidth = 1280, filmHeight = 720;

// A capture needs 60 pictures a second, and must go on behind the recorder's window. Ours does both in
// every scene (Window::run), so these two only say that a scene counts on it.
class trailerpitchscript : public Component {};
class trailerscript : public Component {};

COMPONENT(trailerpitchscript);
COMPONENT(trailerscript);
COMPONENT(endsoutofview);

RELAY(parentscript, trailersound) { ui::SoundTable::playthissound(call.number); }

void checkCaptureName(const std::string& name) {
    if (std::ranges::count(names, name)) return;
    std::string complaint = "no capture is called \"" + name + "\"; there are:";
    for (const char* known : names) complaint += std::string(" ") + known;
    throw std::runtime_error(complaint);
}

void openCapture(const std::string& name) {
    checkCaptureName(name);
    if (state::Startup::failed()) return;
    splashscript::readtextasset();
    splashscript::belongings.mccursortemp->hide();
    Application::showSystemPointer(false);
    Screen::setResolution(filmWidth, filmHeight, false);
    Scenes::load("trailer " + name);
}

void setClipSpeed(Object& object, float speed) {
    if (object.hasAnimator()) object.animator().speed = speed;
    for (Object* part : object.inside()) setClipSpeed(*part, speed);
}

float somewhereBetween(float from, float to) { return from + Random::below(100) / 100.f * (to - from); }

void endsoutofview::update() {
    constexpr float margin = 0.5f;
    const Box view = Camera::view();
    const Vec3 at = mcwatched ? mcwatched->position() : object.position();
    if (at.y > view.top + margin || at.x < view.left - margin || at.x > view.right + margin) object.destroy();
}

}  // namespace trailers
