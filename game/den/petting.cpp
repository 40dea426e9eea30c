#include "game/den/petting.h"

#include "game/battle/effects/missilescript.h"
#include "game/den/decorshop.h"
#include "game/den/dencamera.h"
#include "game/den/pet.h"
#include "game/state/belongings.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"
#include "game/ui/soundtable.h"

#include <utility>

namespace den {
namespace {

using state::splashscript;
using ui::SoundTable;

const state::Tuning& tuning = splashscript::tuning;
const Template fxheart{"fxheart"};

constexpr float full = 100, firstTouch = 5, tap = 10, drainStep = 0.2f;
constexpr int lingerSteps = 100, strokesPerHeart = 10;
constexpr int strokeSound = 150, contentSound = 151;

Vec2 pointer() {
    if (Input::touchCount() > 0) return Camera::toWorld(Input::touch(0).position).xy();
    return splashscript::belongings.mccursortemp->position().xy();
}

}  // namespace

RELAY(upgradescript, vorlpetted) { self.petting.vorlpetted(); }
RELAY(upgradescript, vorlunpetted) { self.petting.vorlunpetted(); }
RELAY(upgradescript, gopetvorl) { self.petting.gopetvorl(); }

void Petting::begin() {
    every(frameSeconds, [this] { happybartimer(); });
}

// A finger that stays down after a full bar goes on pressing.
void Petting::vorlpetted() {
    if (onpetted || !btnvorlhappy->collider().enabled()) return;
    onpetted = true;
    pospettednow = pointer();
    petgo();
}

void Petting::vorlunpetted() {
    if (!std::exchange(onpetted, false)) return;
    happybarmetertobye = lingerSteps;
    den().pet.relax();
}

void Petting::gopetvorl() {
    if (!btnvorlhappy->collider().enabled()) return;
    happybarmeter += tap;
    happybarmetertobye = lingerSteps;
    createheart(3);
    petgo();
    happybarmeterfinal();
}

void Petting::petgo() {
    den().pet.attend(Pet::petted);
    happybarmeter = std::max(happybarmeter, firstTouch);
    mchappybarmader->show();
}

void Petting::happybartimer() {
    onpetted ? stroke() : drain();
    mchappybar->setScaleX((full - happybarmeter) / full);
}

void Petting::stroke() {
    if (std::exchange(pospettednow, pointer()) == pointer()) return;
    happybarmeter += 1;
    if (--heartcounter <= 0) {
        SoundTable::playthissound(strokeSound);
        heartcounter = strokesPerHeart;
        createheart(1);
    }
    happybarmeterfinal();
}

void Petting::drain() {
    if (mchappybarmader->activeSelf() && --happybarmetertobye <= 0) {
        if (happybarmeter == full) happybarmeter = 0;
        if (den().camera.poscam == Area::idle && !den().shop.isOpen()) btnvorlhappy->collider().setEnabled(true);
        mchappybarmader->hide();
        den().pet.cekvorleat();
        den().prepsavegame();
    }
    if (happybarmeter < full) happybarmeter = std::max(0.f, happybarmeter - drainStep);
}

void Petting::happybarmeterfinal() {
    if (happybarmeter < full) return;
    den().pet.cekvorlfeedcleanplaycompleted(Pet::played);
    createheart(10);
    int& happiness = splashscript::progress.vorlhappinesslevel[splashscript::handover.vorlused];
    const int most = ceilwhole(tuning.happinesmax);
    if (tuning.happyincrease <= static_cast<float>(most - happiness)) den().pet.pay(tuning.happyprize);
    else if (happiness == most) SoundTable::playthissound(contentSound);
    else den().pet.pay(tuning.happyprize / 2);
    happiness = std::min(most, happiness + ceilwhole(tuning.happyincrease));

    happybarmeter = full;
    onpetted = false;
    happybarmetertobye = lingerSteps;
    btnvorlhappy->collider().setEnabled(false);
}

void Petting::createheart(int jum) {
    for (; jum > 0; --jum) {
        const Vec3 aside{Random::between(-600, 599) / 1000.f, Random::between(200, 599) / 1000.f};
        auto& heart =
            spawn(fxheart, den().pet.mcvorlbaby->position() + aside, *den().camera.mcbg).get<battle::missilescript>();
        heart.mc1->setState(Random::between(0, 8));
        const float rise = Random::between(5, 14) / 1000.f;
        heart.drift(0, rise, Random::between(150, 249) / 100.f);
    }
}

}  // namespace den
