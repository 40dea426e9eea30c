#include "game/trailers/capture.h"
#include "game/ui/parentscript.h"

namespace trailers {

using ui::parentscript;

static constexpr int firstMutationShown = 11;  // the second vorl's
static constexpr int lastCoinOfStream = 9;

// One bubble of the brew.
class trailermutationballscript : public Component {
    void start() override {
        every(frameSeconds, [this, spd = Random::between(50, 99) / 1000.f] {
            object.moveBy(0, spd);
            if (object.y() >= Camera::view().top + 1) object.destroy();
        });
    }
};

// A baby waits among rising bubbles, and bursts into the grown monster.
class trailermutationscript : public Component {
public:
    FIELD(Template, mcball);
    FIELD(Template, mccoin);
    NEEDED_PART(mcballmader);
    NEEDED_PART(mcvorl);
    PARTS(mcvorllist);
    PARTS(mccoinlist);

    void evolvenow();
    void coingeneratortimer(int ke);

private:
    void start() override;
    void update() override;
    void releaseBall();

    Routine ballgeneratorwait;
};

COMPONENT(trailermutationballscript);
COMPONENT(trailermutationscript);
OPERATION(trailermutationscript, evolvenow);
OPERATION(trailermutationscript, coingeneratortimer);
RELAY(parentscript, gomutation2evolve) { ui::tellScene("evolvenow"); }

void trailermutationscript::start() {
    for (int i = 0; i < mccoinlist.size(); ++i) mccoinlist[i]->part("mc1")->setState(firstMutationShown + i);
    for (const Obj& monster : mcvorllist) setClipSpeed(*monster, 0);
    ballgeneratorwait = every(0.1f, [this] { releaseBall(); });
}

void trailermutationscript::update() {
    if (!Input::released("Keypad0")) return;
    for (const Obj& monster : mcvorllist) setClipSpeed(*monster, 1);
}

void trailermutationscript::releaseBall() {
    const Box view = Camera::view();
    Object& ball =
        spawn(mcball, {somewhereBetween(view.left + 0.3f, view.right - 0.3f), view.bottom - 1}, *mcballmader);
    ball.setScale(Random::between(10, 29) / 100.f);
}

void trailermutationscript::evolvenow() {
    mcvorl->setState(1);
    mcballmader->hide();
    ballgeneratorwait.stop();  // hidden balls would never rise and end
}

void trailermutationscript::coingeneratortimer(int ke) {
    after(0.75f, [this, ke] {
        spawn(mccoin, {5.92f, -2.17f}).part("mc1")->setState(ke);
        if (ke < lastCoinOfStream) coingeneratortimer(ke + 1);
    });
}

}  // namespace trailers
