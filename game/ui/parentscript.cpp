#include "game/ui/parentscript.h"

namespace ui {

COMPONENT(parentscript);

void parentscript::awake() {
    if (mcspawnpointlist.empty() && mcspawnpoint1) mcspawnpointlist = {mcspawnpoint1, mcspawnpoint2, mcspawnpoint3};
}

void parentscript::goslidedown() {
    every(0.01f, [this, steps = 8]() mutable {
        object.moveBy(0, -0.1f);
        if (--steps == 0) Routine::current().stop();
    });
}

bool tellScene(std::string_view operation, const Call& call) {
    const Obj mader = Object::find("MADER");
    return mader && mader->call(operation, call);
}

}  // namespace ui
