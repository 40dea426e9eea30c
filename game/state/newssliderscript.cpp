#include "engine/engine.h"

namespace state {

// A news ticker: slides its object to the left for as long as it lives.
class newssliderscript : public Component {
    void start() override {
        every(0.01f, [this] { object.moveBy(-0.002f, 0); });
    }
};
COMPONENT(newssliderscript);

}  // namespace state
