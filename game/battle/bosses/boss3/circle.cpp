// The circle of wizards: blue ones feed the archmage's beam, green ones heal him.
#include "game/battle/bosses/bar.h"
#include "game/battle/bosses/boss3/boss3.h"
#include "game/battle/bosses/peersover.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/angles.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/unitsteps.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {
namespace {

enum Sound { healSound = 53, laserSound = 127 };
enum Colour { blue, green };

constexpr int powerOfAWizard = 100;
constexpr int stepsToPowerUp = 75, patienceSteps = 400;
constexpr float pulseSeconds = 0.05f, healSeconds = 0.5f;

List<humanscript*> livingWizards() {
    List<humanscript*> found;
    for (const Obj& human : battle->crowd.humanlist)
        if (auto* unit = human ? human->find<humanscript>() : nullptr; unit && unit->tipe == "wizard" && unit->hp > 0)
            found.add(unit);
    return found;
}

}  // namespace

bool Boss3::holdsCircle() const { return is("boss3blueforeverwait") || is("boss3greenforeverwait"); }

void Boss3::planCircle() {
    turnTo(is("boss3gobluewait") ? "boss3bluesummonwizard" : "boss3greensummonwizard", 0.1f);
    boss1spawnlist.assign(healthShare() > 0.5f ? 3 : tenthsLost(), UnitKind::wizard);
}

void Boss3::nextWizard() {
    if (!summonNext()) return;
    bossposasli = object.position();
    boss1counter = patienceSteps;
    boss1hugtime = 0;
    turnTo(is("boss3bluesummonwizard") ? "boss3blueforeverwait" : "boss3greenforeverwait", 0);
}

void Boss3::circleStep() {
    object.collider().setEnabled(false);
    const Colour colour = is("boss3blueforeverwait") ? blue : green;
    const List<humanscript*> wizards = livingWizards();
    const int casters = std::ranges::count(wizards, "wizardcast", &humanscript::behavior);
    if (casters == 0) {
        switchCircleOff();
        object.setPosition(bossposasli);
        if (wizards.empty() || (colour == blue && --boss1counter < 1)) endCircle();
        return;
    }

    battle->sounds.soundbgmboss3powered->sound().keepPlaying();
    if (++boss1hugtime < stepsToPowerUp) return;
    object.setState(casting);
    mccircleblue->show();
    mccircleblue->setState(colour);
    if (!runsOut(boss1time)) return;
    if (colour == blue) pulseLaser(casters);
    else heal(casters);
}

// The box hurts anew each time it is switched on.
void Boss3::pulseLaser(int wizards) {
    boss1time = pulseSeconds;
    object.setPosition(bossposasli + Vec3{hundredths(-15, 14), hundredths(-15, 14)});
    aimBeam();
    mcboss3lazer->show();
    mcboss3lazerbullet->get<bulletscript>().damage = powerOfAWizard * wizards;
    Collider& box = mcboss3lazerbullet->collider();
    box.setEnabled(!box.enabled());
    if (box.enabled()) battle->sounds.channelthisaudio(laserSound);
}

// What is seen of it leaves the clasp, wherever that is drawn, and ends at the vorl, or it would come out behind it.
void Boss3::aimBeam() {
    constexpr float length = 11, clasp = 0.16f;  // of its picture; over his place
    constexpr float besideHim = 1.6f;            // a nearer vorl is under him
    constexpr Vec2 chest{0.9f, 0.4f}, back{-0.6f, 0.4f};
    mcboss3lazer->setLocalPosition({0, clasp + mccircleblue->get<peersover>().wantedRise()});
    const Vec3 from = mcboss3lazer->position(), body = theVorl().mcbody->position();
    const Vec2 hit = from.x - body.x < besideHim ? back : chest;  // never its face
    const Vec3 to{body.x + hit.x, std::min(from.y, body.y + hit.y)};
    const float distance = std::hypot(to.x - from.x, to.y - from.y);
    mcboss3lazer->setRotation(askangle(from, to) + 180);  // it is drawn running to the left
    beam->setScaleX(2 * distance / length);
    splash->setLocalPosition({-distance, 0});
}

void Boss3::heal(int wizards) {
    buildingscript& boss = body();
    boss1time = healSeconds;
    battle->effects.createboss1heal(boss.mcgun->position(), "green");
    battle->sounds.channelthisaudio(healSound);
    boss.hp += powerOfAWizard * wizards;
    if (boss.hp > boss.hptemp) {
        boss.hp = boss.hptemp;
        dismissWizards();
        endCircle();
    }
    battle->bossbar.adjustbosshp();
}

void Boss3::switchCircleOff() {
    battle->sounds.soundbgmboss3powered->sound().stop();
    boss1hugtime = 0;
    mccircleblue->hide();
    mcboss3lazer->hide();
    mcboss3lazerbullet->collider().setEnabled(false);
}

void Boss3::endCircle() {
    switchCircleOff();
    object.collider().setEnabled(true);
    rest();
}

void Boss3::dismissWizards() {
    for (humanscript* wizard : livingWizards()) Orders::run("wizardbye", *wizard);
}

}  // namespace battle
