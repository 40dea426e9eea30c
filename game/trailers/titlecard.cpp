#include "game/trailers/capture.h"

namespace trailers {

static constexpr int quickSteps = 70;

// The logo, the contact card and the publisher's card, each with a burst of embers.
class trailertitlescript : public Component {
public:
    NEEDED_PART(mctitle);
    NEEDED_PART(mcshadow);
    NEEDED_PART(mcblack);
    NEEDED_PART(mccontact);
    NEEDED_PART(mckestro);
    FIELD(Template, fxtrailertitle);
    FIELD(bool, final, false);

private:
    void start() override;
    void update() override;
    void showTitle();
    void burstAnew();
    void burst();
    void releaseEmber();

    List<Routine> fxwait;
};

COMPONENT(trailertitlescript);

void trailertitlescript::start() {
    Screen::setResolution(Screen::width(), Screen::height(), false);
    for (const Obj& waiting : {mctitle, mcshadow}) waiting->animator().enabled = false;
    mccontact->hide();
    final = true;
}

void trailertitlescript::update() {
    if (Input::released("Keypad0")) showTitle();
    if (Input::released("Keypad1")) {
        mccontact->show();
        mctitle->hide();
        burstAnew();
    }
    if (Input::released("Keypad2")) {
        for (const Obj& card : {mctitle, mcshadow, mccontact}) card->hide();
        mckestro->show();
        burstAnew();
    }
}

void trailertitlescript::showTitle() {
    for (const Obj& waiting : {mctitle, mcshadow}) waiting->animator().enabled = true;
    mcblack->setState(1);
    burst();
}

void trailertitlescript::burstAnew() {
    for (const Routine& chain : fxwait) chain.stop();
    fxwait.clear();
    burst();
}

void trailertitlescript::burst() {
    fxwait.add(every(0.01f, [this, steps = 0]() mutable {
        for (int i = 0; i < (final ? 4 : 2); ++i) releaseEmber();
        if (++steps == quickSteps) Routine::current().setPeriod(0.05f);
    }));
}

void trailertitlescript::releaseEmber() {
    const Box view = Camera::view();
    Object& ember = spawn(fxtrailertitle, {somewhereBetween(view.left + 0.3f, view.right - 0.3f),
                                           view.bottom - 1 + Random::between(-100, 99) / 100.f});
    ember.part("mc1")->setState(Random::between(0, 4));
    ember.part("mc2")->setState(Random::between(0, 2));
    const float size = Random::between(50, 99) / 100.f;
    ember.setScale({Random::between(0, 1) == 1 ? -size : size, size});
}

}  // namespace trailers
