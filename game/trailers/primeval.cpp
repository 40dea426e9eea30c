#include "game/trailers/capture.h"

namespace trailers {

// Time stands still in Fossil Falls until the key.
class trailerprimevalscript : public Component {
public:
    NEEDED_PART(mcglow);
    NEEDED_PART(mcbg);
    NEEDED_PART(mc1);
    NEEDED_PART(mc2);
    NEEDED_PART(mc3);
    NEEDED_PART(mcmader1);
    NEEDED_PART(mcmader2);
    NEEDED_PART(mcmader3);

private:
    void start() override {
        mc1->setState(1);
        mc2->setState(0);
        mc3->setState(2);
        letTimePass(false);
    }
    void update() override {
        if (Input::released("Keypad0")) letTimePass(true);
    }
    void letTimePass(bool passes) {
        for (const Obj& holder : {mcbg, mcmader1, mcmader2, mcmader3}) setClipSpeed(*holder, passes ? 1 : 0);
        mcglow->setActive(passes);
    }
};

COMPONENT(trailerprimevalscript);

}  // namespace trailers
