#include "game/battle/effects/missilescript.h"
#include "game/trailers/capture.h"
#include "game/ui/parentscript.h"

namespace trailers {

using ui::parentscript;

// Thunder over Pumpkin Hollow, and bats from the moment that the pumpkin wakes.
class trailerhalloweenscript : public Component {
public:
    FIELD(Template, fxbatfly);
    FIELD(Template, fxrainthunder);
    FIELD(std::string, soundthunder1);
    FIELD(std::string, soundthunder2);
    FIELD(float, rainthundertime, 0);
    NEEDED_PART(mcparent);
    NEEDED_PART(mc1);

    void halloweengo() {
        mc1->setState(3);
        every(0.05f, [this] { releaseBat(); });
    }

private:
    void start() override {
        every(frameSeconds, [this] {
            if (runsOut(rainthundertime)) thunder();
        });
    }
    void thunder();
    void releaseBat();
};

COMPONENT(trailerhalloweenscript);
OPERATION(trailerhalloweenscript, halloweengo);
RELAY(parentscript, halloweengo) { ui::tellScene("halloweengo"); }

void trailerhalloweenscript::thunder() {
    const Box view = Camera::view();
    Sound::play({soundthunder1, soundthunder2}, 1);
    const float x = std::lerp(view.left + 1, view.right - 1, Random::between(20, 79) / 100.f);
    Object& flash = spawn(fxrainthunder, {x, view.bottom + 2}, *mcparent);
    flash.part("mc1")->setState(Random::between(0, 1));
    rainthundertime = Random::between(100, 299) / 100.f;
}

void trailerhalloweenscript::releaseBat() {
    const Box view = Camera::view();
    Object& bat = spawn(fxbatfly, {view.left + view.width() * Random::between(10, 89) / 100, view.bottom + 2});
    bat.setScaleX(-bat.scale().x);
    bat.setSortingLayer(SortingLayer("bg sky"));
    bat.setOrder(10);
    bat.setState(Random::between(0, 1));
    bat.add<endsoutofview>();
    const Vec2 step{Random::range(5, -5) / 1000.f, Random::between(60, 149) / 1000.f};
    bat.get<battle::missilescript>().drift(step.x, step.y, 9999);
}

}  // namespace trailers
