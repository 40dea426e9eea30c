// The beast's gems and bolts.
#include "game/battle/bosses/boss4/boss4.h"
#include "game/battle/bosses/lanemarkers.h"
#include "game/battle/effects/amount.h"
#include "game/battle/loop/angles.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {
namespace {

const Template mcboss4gem{"mcboss4gem"}, fxboss4lighting{"fxboss4lighting"};
const Template fxboss4lightingsplash{"fxboss4lightingsplash"};

enum Funnel { ofGems, ofBolts };
enum Sound { launchSound = 53, boltSound = 127 };

constexpr int gemDamage = 1000, boltDamage = 300, gemCuts = 4;
constexpr float boltLength = 11;  // of its picture

Vec3 aimAt(const Object& threat) {
    const Vec3 point = &threat == battle->mcvorl.get()
                           ? theVorl().mcbody->position() + Vec3{0, std::lerp(-0.3f, 0.3f, hundredths(10, 89))}
                           : threat.position() + Vec3{0, thousandths(-200, 199)};
    return {point.x + thousandths(-300, 299), point.y};
}

}  // namespace

void Boss4::throwGems() {
    battle->sounds.channelthisaudio(launchSound);
    for (const int lane : room<LaneMarkers>().lanes) {
        Object& gem = spawn(mcboss4gem, mcfunnellist[ofGems]->position(), Camera::object());
        gem.setState(Random::below(gemCuts));
        LaneMarkers::launch(gem, lane, gemDamage);
    }
}

void Boss4::boss4lightingsmall() { launchboss4lighting(mcfunnellist[ofBolts]->position(), false); }
void Boss4::boss4lightingbig() { launchboss4lighting(mcfunnellist[ofBolts]->position(), true); }

void Boss4::launchboss4lighting(Vec3 pos, bool big) {
    const Vec3 target = aimAt(battle->targets.mintaclosestthreat(object));
    const Vec3 from = big ? Vec3{target.x, View::top()} : pos + Vec3{thousandths(-500, 499), thousandths(-1000, 999)};
    for (int i = 0; i < 2; ++i) battle->sounds.channelthisaudio(boltSound);
    Object& bolt = spawn(fxboss4lighting, from);
    bolt.setState(big);
    bolt.setRotation(askangle(from, target));
    bolt.part("mc1")->setScaleX(std::hypot(target.x - from.x, target.y - from.y) / boltLength);
    for (const Vec3& end : {target, from}) spawn(fxboss4lightingsplash, end).get<bulletscript>().damage = boltDamage;
}

}  // namespace battle
