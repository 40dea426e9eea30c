/*
 * Moves the camera between the idle view and the four areas, and fits the scene to the shape of
 * the view. goTo and goHome set poscam and start a glide; when it reaches the resting place of
 * that area, arrive hands over to the room that owns it. Rooms are filled only after the camera
 * has arrived, but are emptied before it leaves. loadidle restores the idle view, and the shop and
 * the tutorial use it for that as well.
 */
#include "game/den/dencamera.h"

#include "game/den/citymap.h"
#include "game/den/denpanels.h"
#include "game/den/mutationlab.h"
#include "game/den/pet.h"
#include "game/den/petting.h"
#include "game/den/questboard.h"
#include "game/den/skillsky.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

#include <utility>

namespace den {
namespace {

using state::splashscript;

const int& vorl = splashscript::handover.vorlused;

constexpr float glideStep = 0.2f;
constexpr Vec2 designedHalfView{6.4f, 3.6f};
constexpr int azurath = 1, doomterra = 2, vetteris = 3, firstVorlOfLastAct = 6;
constexpr int starsComeOut = 1, starsFade = 3;

// From the idle view.
Vec2 directionOf(Area area) {
    switch (area) {
        case Area::skill: return {0, 1};
        case Area::city: return {1, 0};
        case Area::quest: return {-1, 0};
        case Area::mutation: return {0, -1};
        default: return {};
    }
}

}  // namespace

RELAY(upgradescript, loadidle) { self.camera.loadidle(); }
RELAY(upgradescript, gocameramutations) { self.camera.goTo(Area::mutation); }
RELAY(upgradescript, gocameraskills) { self.camera.goTo(Area::skill); }
RELAY(upgradescript, gocameracities) { self.camera.goTo(Area::city); }
RELAY(upgradescript, gocameraquest) { self.camera.goTo(Area::quest); }
RELAY(upgradescript, gocameramutationstoidle) { self.camera.goHome(); }
RELAY(upgradescript, gocameraskillstoidle) { self.camera.goHome(); }
RELAY(upgradescript, gocameracitiestoidle) { self.camera.goHome(); }
RELAY(upgradescript, gocameraquesttoidle) { self.camera.goHome(); }

void DenCamera::begin() {
    // Comes first because loadidle places the camera by what is fitted here.
    fitToView();
    mcsky = vorl >= firstVorlOfLastAct ? mcskysummary2 : mcskysummary1;
    mcsky->show();
    hideAll({mcwaterlighting, mcscreen});
    loadidle();
}

// The backdrop fills a view of any shape, and what stands in an area fits into it.
void DenCamera::fitToView() {
    // In a view of half size 8 by 3.6, wide is 1.25 and high is 1: the backdrop grows by 1.25 so
    // that no edge shows, while the sky, map and lab groups stay at 1 so that nothing is cut off.
    const float wide = Camera::halfWidth() / designedHalfView.x, high = Camera::halfHeight() / designedHalfView.y;
    // The backdrop is scaled before the groups are placed, since restingPlace reads its scaled
    // height.
    mcbg->setScale(std::max(wide, high));
    for (const auto& [area, group] : {std::pair{Area::skill, mcskillarea},
                                      {Area::city, mcmaparea},
                                      {Area::quest, mcquestarea},
                                      {Area::mutation, mclabarea}}) {
        const Vec2 place = restingPlace(area);
        group->moveTo(place.x, place.y);
        group->setScale(area == Area::quest ? std::max(wide, high)
                                            : std::min(wide, high));  // the board stands on the ground
    }
}

// Gives the camera's centre, half a view inside the edge of the area. With the right marker at
// 12.8 and a half width of 6.4 the city rests at x 6.4; idle is the origin.
Vec2 DenCamera::restingPlace(Area area) const {
    const float heightbg = mcbg->sprite().height() * mcbg->scale().y;
    switch (area) {
        case Area::skill: return {0, mctopsky->y() - Camera::halfHeight()};
        case Area::city: return {mcbgpositionright->x() - Camera::halfWidth(), 0};
        case Area::quest: return {mcbgpositionleft->x() + Camera::halfWidth(), 0};
        case Area::mutation: return {0, mcbg->y() - heightbg / 2 + Camera::halfHeight()};
        default: return {};
    }
}

void DenCamera::restAt(Area area) const {
    const Vec2 place = restingPlace(area);
    Camera::object().moveTo(place.x, place.y);
}

// Safe to repeat from whatever state the den is in is not assumed; it sets the light, the camera,
// the buttons and both notices afresh from the current progress.
void DenCamera::loadidle() {
    lightLab(false);
    restAt(Area::idle);
    for (const Obj& button : {btnmutations, btncities, btnskills, btnquestoption}) button->show();
    den().petting.btnvorlhappy->collider().setEnabled(true);
    den().pet.loaduitama();
    den().panels.btnupgradesetting->show();
    mcnewquest->setActive(splashscript::handover.newquestnotif);
    mcnewskills->setActive(SkillSky::unlocked(0) && splashscript::progress.vorlskillpts[vorl] > 0);
}

void DenCamera::hideIdleButtons() {
    hideAll({btnmutations, btncities, btnskills, btnquestoption, den().pet.mcuitama});
    den().petting.btnvorlhappy->collider().setEnabled(false);
}

void DenCamera::goTo(Area area) {
    // Set before the glide, which looks up its goal through poscam at each step.
    poscam = area;
    hideIdleButtons();
    if (area == Area::skill) mcsky->setState(starsComeOut);
    glide(directionOf(area));
}

void DenCamera::goHome() {
    // The area left is still needed for the way back, while poscam must already say idle for the
    // glide. The lab stays lit on the way, as loadidle puts out the light on arrival.
    const Area from = std::exchange(poscam, Area::idle);
    if (from == Area::mutation || from == Area::skill) den().prepsavegame();
    if (from == Area::skill) mcsky->setState(starsFade);
    den().lab.hidemutationui();
    den().sky.hideskills();
    den().map.hidecities();
    den().quests.hidequests();
    glide(directionOf(from) * -1);
}

void DenCamera::glide(Vec2 direction) {
    den().panels.btnupgradesetting->hide();
    camerawait.stop();
    // The product of the remaining way and the direction is positive until the goal is reached or
    // passed. For a goal at 6.5, the step to 6.4 leaves 0.1 and goes on; the step to 6.6 leaves
    // -0.1 and stops. With no direction it is 0, so the first tick arrives.
    camerawait = every(frameSeconds, [this, direction] {
        Object& camera = Camera::object();
        camera.moveBy(direction.x * glideStep, direction.y * glideStep);
        const Vec2 ahead = restingPlace(poscam) - camera.position().xy();
        if (ahead.x * direction.x + ahead.y * direction.y > 0) return;
        // Stopped before arrive, so that the arrival happens once.
        camerawait.stop();
        arrive();
    });
}

void DenCamera::arrive() {
    switch (poscam) {
        case Area::idle: return loadidle();
        case Area::skill: return den().sky.loadskills();
        case Area::city: return den().map.loadcities();
        case Area::quest: return den().quests.loadquests();
        case Area::mutation: lightLab(true); return den().lab.loadmutation();
    }
}

void DenCamera::lightLab(bool lit) {
    if (vorl == doomterra) mcholelighting->setState(lit);
    if (vorl == vetteris) mcscreen->setState(lit);
    // begin hides the screen. The first lit visit shows it, and after that only its state changes.
    if (vorl == vetteris && lit) mcscreen->show();
    mcwaterlighting->setActive(vorl == azurath && lit);
}

}  // namespace den
