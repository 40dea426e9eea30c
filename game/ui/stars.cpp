// Stars that twinkle in a backdrop.
#include "engine/engine.h"

namespace ui {

// Of the den's sky. It rests (0) or flares (1).
class starmaderscript : public Component {
public:
    FIELD(float, idletime, 0);

private:
    void start() override {
        every(frameSeconds, [this] {
            if (runsOut(idletime)) gorand();
        });
    }
    void gorand() {
        idletime = Random::between(50, 799) / 100.f;
        object.setState(Random::between(0, 1));
    }
};

// Of the selection's skies, with four looks. Its first activation starts two chains of changes.
class starselectionscript : public Component {
    void enabled() override { gostar(); }
    void start() override { gostar(); }
    void gostar() {
        object.setState(Random::between(0, 3));
        after(Random::between(10, 14), [this] { gostar(); });
    }
};

COMPONENT(starmaderscript);
COMPONENT(starselectionscript);

}  // namespace ui
