#include "game/battle/vorl/volleys.h"

#include "game/battle/vorl/targets.h"

namespace battle {

namespace {

Vec3 somewhereOn(Object& target) {
    const Object& body = Targets::cektargetrealbody(target);
    const float height = body.hasSprite() ? body.sprite().height() : 0;
    return body.position() + Vec3{0, Random::below(100) / 100.f * height};
}

}  // namespace

void Volleys::skilltimer(float time, const std::string& tipe, int sebanyak, Step step) {
    stop(tipe);
    skillwait[tipe] = every(time, [sebanyak, step = std::move(step)]() mutable {
        if (!step(sebanyak--)) Routine::current().stop();
    });
}

void Volleys::stop(const std::string& tipe) { skillwait[tipe].stop(); }

void Volleys::stopAll() {
    for (const auto& [tipe, volley] : skillwait) volley.stop();
}

Vec3 Volleys::aimOfALob() const {
    const List<Obj> targets = battle->targets.mintatargetfireball("");
    if (!targets.empty()) return somewhereOn(*Random::pick(targets));
    return battle->mcvorl->position() + Vec3{Random::between(400, 599) / 100.f, 0};
}

}  // namespace battle
