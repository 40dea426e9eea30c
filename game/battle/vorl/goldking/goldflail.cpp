// The flails that circle Goldking: the richer he is, the more of them.
#include "game/battle/loop/feats.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/runsout.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/goldking/goldking.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"

namespace battle {
namespace {

const Template fxgoldkingflail{"fxgoldkingflail"};

constexpr int flailQuest = 82, flailSound = 171, mostFlails = 6, links = 6;
constexpr float recountSeconds = 1.5f, reach = 2.5f, stepOut = 0.08f, stepBack = 0.1f, degreesAStep = -3;

int flailsFor(float gold) {
    int flails = 1;
    while (flails < mostFlails && gold > 100 * (flails + 1)) ++flails;
    return flails;
}

}  // namespace

// One flail: its head goes out on the chain, circles, and comes back when it is recalled.
class GoldFlail : public Component {
public:
    NEEDED_PART(mchead);

    void activateflail() {
        for (const Obj& part : object.children())
            if (part->nameHas("mcchain")) chain.add(part);
        flailwait = every(frameSeconds, [this] { swing(); });
    }

    void backflail() {
        recalled = true;
        room<Goldking>().mcgoldkingflaillist.remove(object);
    }

private:
    // Hiding the vorl has ended the routine.
    void enabled() override {
        if (chain.empty()) return;
        flailwait.stop();
        flailwait = every(frameSeconds, [this] { swing(); });
    }

    void swing() {
        if (!battle || battle->gamepause || battle->cinematicmode) return;
        out = recalled ? out - stepBack : std::min(out + stepOut, reach);
        if (out <= 0) return object.destroy();
        object.setRotation(std::fmod(object.rotation() + degreesAStep, 360.f));
        mchead->setLocalPosition({out, 0});
        mchead->setRotation(0);
        for (int i = 0; i < chain.size(); ++i) chain[i]->setLocalPosition({out * i / links, 0});
    }

    List<Obj> chain;
    float out = 0;
    bool recalled = false;
    Routine flailwait;
};

COMPONENT(GoldFlail);

void Goldking::gogoldflail() {
    recallFlails();
    battle->feats.cekquest(flailQuest, 1);
    battle->sounds.channelthisaudio(flailSound);
    goldkingflailduration = state::splashscript::tuning.goldkingflailduration;
    goldkingflailchecktick = recountSeconds;
    creategoldkingflail();
    battle->skills.activatecircle(flailSlot);
}

void Goldking::recountFlails() {
    if (goldkingflailduration == -1 || battle->cinematicmode) return;
    if (!due(goldkingflailchecktick, recountSeconds)) return;
    battle->sounds.channelthisaudio(flailSound);
    creategoldkingflail();
}

// The newest go home first.
void Goldking::creategoldkingflail() {
    List<Obj>& flails = mcgoldkingflaillist;
    const int wanted = flailsFor(battle->skills.vorlrage);
    while (flails.size() > wanted) flails.back()->get<GoldFlail>().backflail();
    while (flails.size() < wanted) flails.add(createsologoldflail(ceilwhole(Played::skill(flailSlot))));
}

Object& Goldking::createsologoldflail(int damage) {
    Object& body = *theVorl().mcbody;
    Object& flail = spawn(fxgoldkingflail, body.position(), body);
    flail.setRotation(Random::below(360));
    flail.part("mc1")->setActive(Played::mastered(flailSlot));
    flail.part("mc2")->setState(Played::skin());
    GoldFlail& swinging = flail.get<GoldFlail>();
    swinging.mchead->get<hitcolliderscript>().damage = damage;
    swinging.activateflail();
    return flail;
}

void Goldking::recallFlails() {
    for (const Obj& flail : std::exchange(mcgoldkingflaillist, {}))
        if (flail) flail->get<GoldFlail>().backflail();
}

}  // namespace battle
