#include "game/battle/shots/autoreflectscript.h"

#include "game/battle/ingamescript.h"

namespace battle {

COMPONENT(autoreflectscript);

void autoreflectscript::gotimer(int hpe) {
    hp = hpe;
    shieldwait.stop();
    shieldwait = every(frameSeconds, [this, stepsLeft = framesOf(0.35f)]() mutable {
        if (battle && --stepsLeft <= 0) object.destroy();
    });
}

void autoreflectscript::kurangihp(int damage) {
    hp -= damage;
    if (hp <= 0) object.destroy();
}

}  // namespace battle
