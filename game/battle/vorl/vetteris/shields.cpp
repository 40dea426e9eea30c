// What stands between Vetteris's face and the city's shots: the plates of Overload and the dormant coats.
#include "game/battle/shots/shields.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/vetteris/vetteris.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"
#include "game/ui/parentscript.h"

namespace battle {

using ui::parentscript;

namespace {

using enum Vetteris::Mutation;

const Template fxvetterisoverload{"fxvetterisoverload"}, fxdormantcoat{"fxdormantcoat"};

enum Sound { healSound = 78, coatSound = 96, overloadSound = 99, struckSound };
enum Quest { overloadQuest = 48, feedingQuest = 50, healingQuest = 55 };
enum Plate { struck = 1, flyingHome, home };

constexpr int overloadPlates = 9, healPerLevel = 30, domeHp = 1000, chippedLooks = 3;
constexpr float overloadSpacing = -22, coatSpacing = -30;  // degrees

Object& spawnAtMouth(const Template& plate) {
    return spawn(plate, theVorl().mcmouthpoint->position(), *theVorl().mcbody);
}

}  // namespace

// One plate of Overload. Its parentscript banks what it will heal.
class overloadscript : public Component {
public:
    NEEDED_PART(mc3);

    void overloadgo(int healedper, int heale) {
        parentscript& bank = object.get<parentscript>();
        bank.overloadhealedper = healedper;
        bank.overloadhealed = heale * healPerLevel;
        overloadduration = state::splashscript::tuning.overloadduration;
        every(frameSeconds, [this] { step(); });
    }

private:
    void step() {
        if (!runsOut(overloadduration)) return;
        if (mc3->state() == home) return payOut();
        mc3->setState(flyingHome);
    }

    void payOut() {
        const int healed = ceilwhole(object.get<parentscript>().overloadhealed);
        battle->sounds.channelthisaudio(healSound);
        Health::sparkle("green");
        battle->health.kurangihpvorl(healed);
        battle->feats.cekquest(healingQuest, healed);
        room<Vetteris>().kurangioverloadshield();
        object.destroy();
    }

    float overloadduration = 0;
};

class dormantcoatscript : public Component {
public:
    NEEDED_PART(mc1);
    NEEDED_PART(mcplate);  // its state is how chipped it is

    void dormantcoatgo(int hpmax) { dormantcoathp = dormantcoathptemp = hpmax; }

    void kurangidormantcoathpmader(int damage) {
        mc1->setState(struck);
        battle->effects.createblackcoardrop(mc1->position(), 1);
        dormantcoathp -= damage;
        if (dormantcoathp > 0)
            return mcplate->setState(chippedLooks * (dormantcoathptemp - dormantcoathp) / dormantcoathptemp);
        battle->effects.createblackcoardrop(mc1->position(), 2);
        object.destroy();
    }

private:
    int dormantcoathp = 0, dormantcoathptemp = 0;
};

COMPONENT(overloadscript);
COMPONENT(dormantcoatscript);

static void feedOverload(const Caught& caught) {
    const bulletscript& bullet = caught.bullet;
    battle->feats.cekquest(feedingQuest, bullet.damage);
    battle->sounds.channelthisaudio(struckSound);
    Obj(caught.shield.parent())->setState(struck);
    parentscript& overload = caught.shield.get<parentscript>().mc1->get<parentscript>();
    overload.overloadhealed += overload.overloadhealedper;
    battle->effects.createblackcoardrop(bullet.object.position(), 3);
    caught.spend();
}

static void chipCoat(const Caught& caught) {
    battle->sounds.channelthisaudio(struckSound);
    caught.shield.get<parentscript>().mc1->get<dormantcoatscript>().kurangidormantcoathpmader(caught.bullet.damage);
    caught.spend();
}

static void wearDome(const Caught& caught) {
    Object& dome = *Obj(caught.shield.parent());
    if (caught.wearDown(dome)) dome.hide();
}

static const Shields shields{
    {"mcoverloadshield", feedOverload}, {"mcdormantcoatshield", chipCoat}, {"fxvetterisshield", wearDome}};

void Vetteris::goskilloverload() {
    battle->feats.cekquest(overloadQuest, 1);
    battle->sounds.channelthisaudio(overloadSound);
    mcoverloadlist.clear();
    overloadshieldamount = overloadPlates;
    for (int i = 0; i < overloadPlates; ++i) {
        overloadscript& plate = spawnAtMouth(fxvetterisoverload).get<overloadscript>();
        plate.mc3->setRotation(overloadSpacing * i);
        plate.overloadgo(ceilwhole(Played::skill(overloadSlot)), Played::skillLevel(overloadSlot));
        mcoverloadlist.add(plate.object);
    }
}

void Vetteris::kurangioverloadshield() {
    if (--overloadshieldamount > 0 || !Played::mastered(overloadSlot)) return;
    Object& dome = *vetterisrig::worn().mcvetterisshield;
    dome.show();
    dome.get<parentscript>().vetterisshieldhp = domeHp;
}

void Vetteris::dropOverloads() {
    overloadshieldamount = 0;
    for (const Obj& plate : std::exchange(mcoverloadlist, {}))
        if (plate) plate->destroy();
}

void Vetteris::spawndormantcoat() {
    battle->sounds.channelthisaudio(coatSound);
    vetterispassiveregentime = Played::mutation(dormantPlates);
    List<int> free;
    for (int place = 0; place < std::ssize(dormantcoatlist); ++place)
        if (!dormantcoatlist[place]) free.add(place);
    const int place = Random::pick(free);
    Object& coat = spawnAtMouth(fxdormantcoat);
    coat.setRotation(coatSpacing * (place + 1));
    coat.get<dormantcoatscript>().dormantcoatgo(ceilwhole(Played::mutation2(dormantPlates)));
    dormantcoatlist[place] = coat;
}

void Vetteris::growCoats() {
    if (!Played::owns(dormantPlates) || battle->cinematicmode || battle->countdowns.onstomped != -1) return;
    const bool dormantcoatkosong = std::ranges::any_of(dormantcoatlist, [](const Obj& coat) { return !coat; });
    if (dormantcoatkosong && runsOut(vetterispassiveregentime)) spawndormantcoat();
}

CONTENT_CHECK(overloadComesHome) {
    const Data states = Check::part(fxvetterisoverload.data(), "mc3")["states"];
    if (states[numText(flyingHome)]["next"].whole() != home)
        check.complain(states ? states : fxvetterisoverload.data(),
                       "state 2 of an overload's mc3 must lead to 3: it would never heal");
}

}  // namespace battle
