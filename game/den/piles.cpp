#include "game/den/piles.h"

#include "game/den/decorshop.h"
#include "game/den/mutationlab.h"
#include "game/den/pet.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"
#include "game/ui/secretpopups.h"
#include "game/ui/soundtable.h"

#include <climits>

namespace den {
namespace {

using state::splashscript;

state::Progress& progress = splashscript::progress;
const state::Tuning& tuning = splashscript::tuning;
const int& vorl = splashscript::handover.vorlused;
const Template mctamapoop{"mctamapoop"}, fxdusting{"fxdusting"};

constexpr int mostLaid = 50;
constexpr float secondsBetweenPiles = 4;
constexpr int cleanedSecret = 39, cleanedCounter = 17, poopSound = 149;

}  // namespace

RELAY(upgradescript, dustingthispoop) { self.piles.dustingthispoop(*call.sender); }
RELAY(upgradescript, dustingdone) { self.piles.dustingdone(*call.sender); }

void Piles::begin() {
    unlaid = std::max(0, progress.vorlpoopamount[vorl]);
    for (; unlaid > 0 && mcpooplist.size() < mostLaid; --unlaid) den().pet.drop(mctamapoop, -1, mcpooplist);
    for (const Obj& pile : mcpooplist) pile->setState(vorl);
    storeCount();
    pooptimer();
}

void Piles::storeCount() const {
    progress.vorlpoopamount[vorl] = std::min(unlaid, INT_MAX - mcpooplist.size()) + mcpooplist.size();
}

void Piles::pooptimer() {
    poopwait.stop();
    poopwait = every(secondsBetweenPiles, [this] { dropIfDue(); });
}

void Piles::dropIfDue() {
    int& level = progress.vorlpooplevel[vorl];
    if (static_cast<float>(level) < tuning.poopmax / 2) return;
    level = std::max(0, level - ceilwhole(tuning.poopperpoop));
    ui::SoundTable::playthissound(poopSound);
    den().pet.drop(mctamapoop, -1, mcpooplist);
    mcpooplist.back()->setState(vorl);
    storeCount();
    takeClicks(!den().shop.isOpen());
}

// They go on falling: one that is laid while the player decorates must not hang in the air.
void Piles::takeClicks(bool taken) const {
    for (const Obj& pile : mcpooplist) pile->part("mclook")->collider().setEnabled(taken);
}

void Piles::dustingthispoop(Object& clicked) {
    const Obj pile = clicked.parent();
    ++progress.vorlstatsofdestruction[cleanedCounter];
    den().pet.cekvorlfeedcleanplaycompleted(Pet::cleaned);
    soundbgmcleaning->sound().keepPlaying();
    mcdustinglist.add(spawn(fxdusting, {clicked.x(), clicked.y()}));
    den().popups.addsecret(cleanedSecret, 1);
    std::erase(mcpooplist, pile);
    pile->destroy();
    Pet::heapUp(mcpooplist);
    storeCount();
    den().prepsavegame();
}

void Piles::dustingdone(Object& effect) {
    std::erase(mcdustinglist, Obj(effect));
    den().lab.createmutationprize(ceilwhole(tuning.poopprize), effect.position());
    effect.destroy();
    if (mcdustinglist.empty()) soundbgmcleaning->sound().stop();
    den().prepsavegame();
}

void Piles::finishDusting() {
    while (!mcdustinglist.empty()) dustingdone(*mcdustinglist.back());
}

}  // namespace den
