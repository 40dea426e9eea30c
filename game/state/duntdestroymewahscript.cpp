#include "engine/engine.h"

namespace state {

// Carries its object into every later scene.
class duntdestroymewahscript : public Component {
    void awake() override { object.outliveScenes(); }
};
COMPONENT(duntdestroymewahscript);

}  // namespace state
