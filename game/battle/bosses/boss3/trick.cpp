// The archmage hides between two copies of himself until the real one has been hurt.
#include "game/battle/bosses/boss3/boss3.h"
#include "game/battle/effects/amount.h"
#include "game/battle/loop/sounds.h"

namespace battle {
namespace {

const Template mcfakeone{"mcfakeone"};

constexpr int copies = 2, copyHealth = 99999999, damageThatEndsIt = 500, blinkSound = 60;
constexpr float smallScale = 0.7f, blinkSeconds = 0.5f, longestTrick = 20;

void blink(Object& book, Boss3::Look look) {
    book.get<buildingscript>().invulnerable = true;
    book.setState(look);
}

void soundBlink() { battle->sounds.channelthisaudio(blinkSound); }

}  // namespace

void Boss3::makeCopies() {
    for (int i = 1; i <= copies; ++i) {
        Object& copy = spawn(mcfakeone, object.position());
        buildingscript& fake = copy.get<buildingscript>();
        fake.hp = fake.hptemp = copyHealth;
        fake.buildingatk = body().buildingatk;
        fake.sizebangunan = body().sizebangunan;
        fake.buildingno = body().buildingno - i;
        fake.buildingshoottime = 1;
        copy.setScale(smallScale);
        fake.measure();
        fake.getdefault();
        copy.hide();
        fakeonelist.add(copy);
    }
}

void Boss3::vanish() {
    soundBlink();
    bossposasli = object.position();
    blink(object, vanishing);
    turnTo("boss3gofakeonwait2", blinkSeconds);
}

void Boss3::sortfakeone() {
    soundBlink();
    List<Obj> spots = objroad->part("mcbosssummonlocation")->children();
    for (const Obj& copy : fakeonelist) {
        const Obj spot = Random::pick(spots);
        spots.remove(spot);
        copy->show();
        copy->setPosition(spot->position());
        buildingscript& fake = copy->get<buildingscript>();
        fake.makedefault();
        fake.buildingreloadtime = hundredths(30, 49);
        blink(*copy, appearing);
    }
    object.setPosition(spots[0]->position());
    object.setScale(smallScale);
    blink(object, appearing);
    turnTo("boss3gofakeonwait3", blinkSeconds);
}

void Boss3::armCopies() {
    buildingscript& boss = body();
    boss.buildingshoottime = 0;
    boss.boss1treshold = damageThatEndsIt;
    boss.invulnerable = false;
    for (const Obj& copy : fakeonelist) {
        buildingscript& fake = copy->get<buildingscript>();
        fake.cekbuildingactivate();
        fake.invulnerable = false;
    }
    turnTo("boss3gofakeoneshoot", longestTrick);
}

void Boss3::trickStep() {
    shoot();
    if (runsOut(boss1time) || body().boss1treshold < 1) endTrick();
}

void Boss3::endTrick() {
    soundBlink();
    body().buildingreloadtime = -1;  // its end would open the book again
    blink(object, vanishing);
    for (const Obj& copy : fakeonelist) {
        const buildingscript& fake = copy->get<buildingscript>();
        for (const Routine& routine : {fake.buildingwait, fake.burnedwait, fake.freezewait}) routine.stop();
        blink(*copy, vanishing);
    }
    turnTo("boss3gofakeonbye", blinkSeconds);
}

void Boss3::comeHome() {
    soundBlink();
    object.setScale(1);
    object.setPosition(bossposasli);
    blink(object, appearing);
    for (const Obj& copy : fakeonelist) copy->hide();
    turnTo("boss3gofakeonbyewait", blinkSeconds);
}

void Boss3::showHimself() {
    body().invulnerable = false;
    boss3idle();
}

}  // namespace battle
