#include "engine/world/standstill.h"

namespace engine {
namespace {

Obj shownPanel;
uint32_t showing = 0;  // the panel's activation: showing it anew stops nothing by itself
bool clipsPlayOn = false;

}  // namespace

class unpaused : public Component {};
COMPONENT(unpaused);

void Standstill::behind(Object& panel) {
    shownPanel = panel;
    showing = panel.activation();
    clipsPlayOn = false;
}

void Standstill::behindButClips(Object& panel) {
    behind(panel);
    clipsPlayOn = true;
}

bool Standstill::on() { return shownPanel && shownPanel->activation() == showing; }

bool Standstill::holds(const Object& object) {
    if (!on()) return false;
    for (const Object* above = &object; above; above = above->parent())
        if (above == shownPanel.get() || above->find<unpaused>()) return false;
    return true;
}

bool Standstill::holdsClipOf(const Object& object) { return !clipsPlayOn && holds(object); }

}  // namespace engine
