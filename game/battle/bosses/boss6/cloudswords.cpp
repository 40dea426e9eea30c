#include "game/battle/bosses/boss6/cloudswords.h"

#include "game/battle/bosses/boss6/boss6.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/tick.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/bulletscript.h"

namespace battle {
namespace {

const Template fxcloudsword{"fxcloudsword"};
constexpr int swordDamage = 1000;

const TickSteps steps{{"cloudswords", [](ingamescript&) { room<CloudSwords>().step(); }}};

const Drift::Entry particleEntry{"cloudparticle", [](Drift& particle) {
                                     particle.ends.top = true;
                                     particle.edge = [](missilescript& self) {
                                         CloudSwords::resetcloudparticlepos(self.object);
                                     };
                                 }};

bool isSmall(const Object& particle) { return particle.nameHas("fxcloudparticlesmall"); }

}  // namespace

void CloudSwords::step() {
    if (!cloudswordactivated || battle->cinematicmode || !runsOut(cloudswordtime)) return;
    cloudswordtime = Boss6::king().below(40) ? 2 : 3;
    createcloudsword();
}

void CloudSwords::createcloudsword() {
    const float x = std::lerp(View::left(), BossFight::trap(2).x() - 1, hundredths(0, 99));
    spawn(fxcloudsword, {x, battle->mcvorl->y()}).get<bulletscript>().damage = swordDamage;
}

void CloudSwords::start() {
    for (const Obj& particle : mccloudparticlemader->children()) {
        (isSmall(*particle) ? mccloudparticlemadersmall : mccloudparticlemaderbig).add(particle);
    }
}

void CloudSwords::activatecloudparticle(float hp) {
    const float share = hp >= 0.9f ? 1 - hp : hp >= 0.7f ? 0.3f : hp >= 0.5f ? 0.5f : hp >= 0.3f ? 0.7f : 1;
    for (const List<Obj>* particles : {&mccloudparticlemaderbig, &mccloudparticlemadersmall})
        for (int i = 0; i < share * particles->size(); ++i) {
            const Obj& particle = (*particles)[i];
            if (!particle || particle->activeSelf()) continue;
            particle->show();
            resetcloudparticlepos(*particle);
        }
}

void CloudSwords::resetcloudparticlepos(Object& obj) {
    obj.moveTo(std::lerp(View::left() + 0.5f, View::right() - 0.5f, hundredths(0, 99)), View::bottom() - 0.5f);
    const float rise = (std::max(0.f, Boss6::king().healthShare()) * 0.12f + 0.08f) * (1 - hundredths(0, 19));
    if (!isSmall(obj)) obj.setState(Random::below(2));
    obj.get<missilescript>().drift(0, isSmall(obj) ? rise / 2 : rise, 9999);
}

COMPONENT(CloudSwords);

}  // namespace battle
