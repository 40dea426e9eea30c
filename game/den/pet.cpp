#include "game/den/pet.h"

#include "game/den/decorshop.h"
#include "game/den/dentemplates.h"
#include "game/den/mutationlab.h"
#include "game/den/petting.h"
#include "game/den/piles.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"
#include "game/ui/btnscript.h"
#include "game/ui/secretpopups.h"
#include "game/ui/soundtable.h"

#include <map>
#include <utility>

namespace den {
namespace {

using state::splashscript;

state::Progress& progress = splashscript::progress;
const state::Tuning& tuning = splashscript::tuning;
const int& vorl = splashscript::handover.vorlused;
const Template mctamameat{"mctamameat"};

constexpr int mostMeat = 5, landed = 1, eatenUp = 6;
constexpr int caredForSecret = 19, mealsSecret = 38, mealsCounter = 18, biteSound = 148;
constexpr int hungerSymbol = 0, sadnessSymbol = 1;
constexpr float reach = 1.8f, hopHeight = 0.3f;
constexpr int hopFrames = 18;
constexpr long lowestNeed = -1'000'000'000;

// The counter holds the seconds until the need falls next.
void decay(int& need, int& counter, long seconds, float loss, float minutes) {
    const long period = ceilwhole(minutes * 60), beyond = seconds - std::max(1, counter);
    if (beyond >= 0) need = static_cast<int>(std::max(lowestNeed, need - (1 + beyond / period) * ceilwhole(loss)));
    counter = static_cast<int>(beyond < 0 ? -beyond : period - beyond % period);
}

}  // namespace

RELAY(upgradescript, goprefeedvorl) { self.pet.goprefeedvorl(); }
RELAY(upgradescript, tamameatready) { self.pet.tamameatready(*call.sender); }
RELAY(upgradescript, gochompmeat) { self.pet.gochompmeat(); }
RELAY(upgradescript, gochompdecide) { self.pet.gochompdecide(); }
RELAY(upgradescript, gotamabaloon) { self.pet.gotamabaloon(); }

void Pet::begin() {
    baby = spawn(DenTemplates::baby(vorl), mcvorlbaby->position(), *mcvorlbaby);
    progress.vorlmeatowned[vorl] = std::max(0, progress.vorlmeatowned[vorl]);
    loadselisihwaktu();
    every(1, [this] { loadselisihwaktu(); });
    for (int meat = std::min(mostMeat, progress.vorlmeatplaced[vorl]); meat > 0; --meat) dropMeat();
    storeMeatCount();
    gotamabaloon();
}

// One second at least; after a battle, all that have passed up to the start of this minute.
void Pet::loadselisihwaktu() {
    Date& timenowused = splashscript::handover.timenowused;
    Date minute = Clock::now();
    minute.second = 0;
    const long seconds = std::max(1L, Clock::secondsBetween(timenowused, minute));
    List<int>& counters = progress.vorlfeedcounter[vorl];
    decay(progress.vorlhungrylevel[vorl], counters[0], seconds, tuning.hungerreduceper, tuning.hungerreducepertimer);
    decay(progress.vorlhappinesslevel[vorl], counters[1], seconds, tuning.happyreduceper, tuning.happyreducepertimer);
    timenowused = Clock::now();
}

void Pet::loaduitama() {
    if (den().shop.isOpen()) return;
    mcuitama->show();
    txtmeat->setText(numText(progress.vorlmeatowned[vorl]));
    offerMeat();
}

// Not while the floor is full.
void Pet::offerMeat() const {
    ui::setAvailable(*btntamafeed, progress.vorlmeatowned[vorl] > 0 && mcmeatlist.size() < mostMeat);
}

// With both needs, each call shows the other.
void Pet::gotamabaloon() {
    const bool hungry = static_cast<float>(progress.vorlhungrylevel[vorl]) <= tuning.hungermax / 2;
    const bool sad = static_cast<float>(progress.vorlhappinesslevel[vorl]) <= tuning.happinesmax / 2;
    if (!hungry && !sad) return;
    const bool showedHunger = mcuitamabaloon->state() == 1 && mcuitamabaloonsymbol->state() == hungerSymbol;
    mcuitamabaloonsymbol->setState(sad && (showedHunger || !hungry) ? sadnessSymbol : hungerSymbol);
    mcuitamabaloon->setState(1);
}

void Pet::attend(Activity activity) {
    baby->setState(activity);
    mcuitamabaloon->setState(0);
    den().piles.hold();
}

void Pet::relax() {
    baby->setState(idle);
    gotamabaloon();
    den().piles.pooptimer();
}

void Pet::cekvorlfeedcleanplaycompleted(Care done) {
    progress.vorlfeedcleanplay[done] = 1;
    if (std::ranges::count(progress.vorlfeedcleanplay, 1) == progress.vorlfeedcleanplay.size())
        den().popups.addsecret(caredForSecret, 1);
}

void Pet::pay(float prize) {
    constexpr Vec3 behindItsHead{-1.7f, 1.5f};
    den().lab.createmutationprize(ceilwhole(prize), mcvorlbaby->position() + behindItsHead);
}

void Pet::drop(const Template& thing, int side, List<Obj>& lying) {
    const float aside = 0.6f * static_cast<float>(Random::between(2, 4) * side);
    lying.add(spawn(thing, {mcvorlbaby->x() + aside, mcvorlbaby->y() + 2, 0}));
    heapUp(lying);
}

// Bodies do not rest on each other, so only the pictures climb; the topmost takes the click.
void Pet::heapUp(const List<Obj>& lying) {
    constexpr int highest = 7;
    std::map<int, int> onSpot;
    for (const Obj& thing : lying) {
        const int below = onSpot[static_cast<int>(std::lround(thing->x() * 10))]++;
        const auto height = static_cast<float>(below % highest), aside = static_cast<float>(below * 7 % 5 - 2);
        Object& look = *thing->part("mclook");
        look.setLocalPosition({below == 0 ? 0 : aside * 0.07f, height * 0.2f, -0.6f - static_cast<float>(below) / 100});
        look.setOrder(thing->order() + below);
    }
}

void Pet::goprefeedvorl() {
    if (progress.vorlmeatowned[vorl] <= 0 || mcmeatlist.size() >= mostMeat) return;
    --progress.vorlmeatowned[vorl];
    dropMeat();
    loaduitama();
    storeMeatCount();
}

void Pet::dropMeat() {
    cekvorlfeedcleanplaycompleted(fed);
    drop(mctamameat, 1, mcmeatlist);
    ++progress.vorlstatsofdestruction[mealsCounter];
}

// At every change, since the way to a battle has no save of the den's.
void Pet::storeMeatCount() const { progress.vorlmeatplaced[vorl] = mcmeatlist.size(); }

void Pet::tamameatready(Object& meat) {
    meat.setState(landed);
    if (!den().petting.onpetted) cekvorleat();
}

void Pet::cekvorleat() {
    const bool lies = std::ranges::any_of(mcmeatlist, [](const Obj& meat) { return meat->state() >= landed; });
    if (!lies || static_cast<float>(progress.vorlhungrylevel[vorl]) >= tuning.hungermax) return relax();
    attend(eating);
    serveMeat();
}

// Before the first bite it hops to where the baby reaches, in front of the others.
void Pet::serveMeat() {
    const Obj meat = mcmeatlist[0];
    if (std::exchange(served, meat) == meat) return;
    meat->setOrder(meat->order() + mostMeat);
    const float from = meat->x(), to = mcvorlbaby->toWorld({reach, 0}).x;
    every(frameSeconds, [this, meat, from, to, frame = 0]() mutable {
        if (!meat) return Routine::current().stop();
        const float share = static_cast<float>(++frame) / hopFrames;
        meat->moveTo(std::lerp(from, to, share), meat->y());
        heapUp(mcmeatlist);
        meat->part("mclook")->moveBy(0, 4 * hopHeight * share * (1 - share));
        if (frame == hopFrames) Routine::current().stop();
    });
}

void Pet::gochompmeat() {
    ui::SoundTable::playthissound(biteSound);
    if (!mcmeatlist.empty()) mcmeatlist[0]->setState(mcmeatlist[0]->state() + 1);
}

void Pet::gochompdecide() {
    if (mcmeatlist.empty() || mcmeatlist[0]->state() < eatenUp) return;
    int& hunger = progress.vorlhungrylevel[vorl];
    const int full = ceilwhole(tuning.hungermax);
    pay(full - hunger < tuning.tamameatheal ? tuning.eatingprize / 2 : tuning.eatingprize);
    hunger = std::min(full, hunger + tuning.tamameatheal);
    den().popups.addsecret(mealsSecret, 1);
    progress.vorlpooplevel[vorl] += ceilwhole(tuning.poopperfood);

    mcmeatlist[0]->destroy();
    mcmeatlist.erase(mcmeatlist.begin());
    heapUp(mcmeatlist);
    storeMeatCount();
    offerMeat();
    den().prepsavegame();
    cekvorleat();
}

}  // namespace den
