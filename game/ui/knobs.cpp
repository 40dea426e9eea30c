#include "game/ui/knobs.h"

#include "game/state/splashscript.h"
#include "game/ui/btnscript.h"
#include "game/ui/cursorscript.h"
#include "game/ui/parentscript.h"
#include "game/ui/placing.h"

#include <utility>

namespace ui {
namespace {

state::Settings& settings = state::splashscript::settings;

// In the x of the knob's parent.
struct Track {
    float left, length;
    float placeOf(float percent) const { return percent / 100 * length + left; }
    float percentAt(float x) const { return std::clamp((x - left) / length * 100, 0.f, 100.f); }
};
constexpr Track volumeTrack{-0.9f, 1.467f}, speedTrack{-2.795f, 1.412f};

constexpr float clickSeconds = 0.25f;  // who holds a button longer wants more than one step
constexpr float repeatSeconds = 0.05f;
constexpr Vec2 heldReach{12, 2};  // so that a quick hand does not lose the knob

bool isKnob(const Object& button) { return button.nameHas("slider"); }
bool setsSpeed(const Object& button) { return button.nameHas("btnmousespd"); }
float& volumeOf(const Object& button) { return button.nameHas("btnbgm") ? settings.vorlvolbgm : settings.vorlvolsfx; }

void change(const Object& button, float percent) {
    if (setsSpeed(button)) {
        settings.vorlmousespd = static_cast<int>(percent);
        tellScene("loadgamepadmousespd");
    } else {
        volumeOf(button) = percent;
        tellScene("loadoptionsvolume");
    }
}

void changevol(const Object& button) {
    const float before = setsSpeed(button) ? settings.vorlmousespd : volumeOf(button);
    const float after = std::clamp(before + (button.nameHas("down") ? -1 : 1), 0.f, 100.f);
    if (after != before) change(button, after);
}

}  // namespace

// A resting finger presses again in every frame; only the first press counts.
void Knobs::press(btnscript& button) {
    if (!button.buttonholdname.empty()) return;
    Object& object = button.object;
    button.buttonholdname = object.name();
    if (isKnob(object)) button.restingReach = std::exchange(object.collider().size, heldReach);
    else
        button.buttonholdwait = button.every(clickSeconds, [&object] {
            Routine::current().setPeriod(repeatSeconds);
            changevol(object);
        });
}

void Knobs::drag(btnscript& button) {
    Object& knob = button.object;
    const Track track = setsSpeed(knob) ? speedTrack : volumeTrack;
    const float percent = track.percentAt(Obj(knob.parent())->toLocal(cursorscript::shared().object.position()).x);
    setLocalX(knob, track.placeOf(percent));
    change(knob, ceilwhole(percent));
    if (percent == 0 || percent == 100) button.megoexit();
}

void Knobs::release(btnscript& button) {
    if (button.buttonholdname.empty()) return;
    drop(button);
    if (!isKnob(button.object)) changevol(button.object);
}

void Knobs::drop(btnscript& button) {
    if (button.buttonholdname.empty()) return;
    button.buttonholdname.clear();
    button.buttonholdwait.stop();
    if (isKnob(button.object)) button.object.collider().size = button.restingReach;
}

void Knobs::loadoptionsvolume(Object& panel) {
    const parentscript& parts = panel.get<parentscript>();
    parts.mc1->setScaleX(settings.vorlvolbgm / 100);
    parts.mc2->setScaleX(settings.vorlvolsfx / 100);
    parts.txt1->setText(numText(settings.vorlvolbgm));
    parts.txt2->setText(numText(settings.vorlvolsfx));
    setLocalX(*parts.mc3, volumeTrack.placeOf(settings.vorlvolbgm));
    setLocalX(*parts.mc4, volumeTrack.placeOf(settings.vorlvolsfx));
}

void Knobs::showSpeed(Object& knob, Object& bar, Object& number) {
    const auto speed = static_cast<float>(settings.vorlmousespd);
    setLocalX(knob, speedTrack.placeOf(speed));
    bar.setScaleX(speed / 100);
    number.setText(numText(speed));
}

}  // namespace ui
