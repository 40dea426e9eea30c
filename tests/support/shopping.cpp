// What the simple player buys in the den.
#include "game/battle/vorl/played.h"
#include "game/state/splashscript.h"
#include "game/ui/parentscript.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

const state::Progress& progress = state::splashscript::progress;

constexpr float skinPrice = 10000;

struct Wish {
    int skin = 0;
    List<int> mutations;
};
std::array<Wish, battle::Vorl::count>& wishes() {
    static std::array<Wish, battle::Vorl::count> all;
    return all;
}

}  // namespace

Wishes::Wishes(int vorl, int skin, List<int> mutations) { wishes()[vorl] = {skin, std::move(mutations)}; }

// A level of whatever is least developed, for as long as one can be had. The favourites are kept two levels ahead.
template <class Levels>
void SimplePlayer::buyLevels(const std::string& kind, const Levels& levels, const std::string& buy,
                             const std::string& close, const List<int>& favourites) {
    const auto tryToBuy = [&](int number) {
        const auto before = levels[number];
        if (!press(kind + numText(number + 1))) return false;
        press(buy, 1);
        press(close);
        return levels[number] != before;
    };
    List<int> order;
    for (int number = 0; number < levels.size(); ++number) order.add(number);
    const auto development = [&](int number) { return levels[number] - (favourites.contains(number) ? 2 : 0); };
    do std::ranges::stable_sort(order, {}, development);
    while (std::ranges::any_of(order, tryToBuy));
}

// Fills its slots from the store, buys a slot while an armament waits for one, and then levels.
void SimplePlayer::equip() {
    const int vorl = battle::Played::vorl();
    const auto any = [](const List<int>& places) { return std::ranges::max(places) >= 0; };
    if (!any(progress.vorlarmamentlist[vorl]) && !any(progress.vorlarmamentequippedlist[vorl])) return;
    press("btnvorlarmament");
    const auto deal = [this](const std::string& place, const std::string& button) {
        if (!press(place)) return false;
        const bool done = press(button);
        press("btnpetclose");
        return done;
    };
    const auto nextSlot = [&] { return "btnunlockpet" + numText(progress.vorlarmamentslotunlocked[vorl] + 1); };
    while (any(progress.vorlarmamentlist[vorl]))
        if (!deal("btndetailpetinv1", "btnpetequip") && !deal(nextSlot(), "btnpetupgrade")) break;
    if (!savesForItsSkin())
        buyLevels("btnupgradepet", progress.vorlarmamentequippedlevel[vorl], "btnpetupgrade", "btnpetclose");
}

bool SimplePlayer::ownsItsSkin() {
    const int vorl = battle::Played::vorl();
    return progress.vorlskinpurchased[vorl][wishes()[vorl].skin] != -1;
}

// By then the first levels of the mutations are paid.
bool SimplePlayer::savesForItsSkin() {
    constexpr float fromLevel = 12;
    return !ownsItsSkin() && progress.vorllevel[battle::Played::vorl()] >= fromLevel;
}

void SimplePlayer::dress() {
    constexpr int perPage = 6;
    const int skin = wishes()[battle::Played::vorl()].skin;
    player.play("click btncustomize\nuntil scene customize 5\nrun 1");
    if (skin >= perPage) press("btnnextskin");
    player.click("btnpreviewskin", skin < perPage ? skin : skin - perPage + 1);
    player.run(0.3f);
    for (const char* button : {"btnpurchasepts", "btnawesomeskinads", "btnequipskin"}) press(button);
    player.play("click btncancelshop\nuntil scene upgrade 5\nrun 1.5\nclick btnmutations\nrun 2");
}

void SimplePlayer::shop() {
    player.run(1.5f);
    press("btntutorialupgradeok");
    player.play("click btnmutations\nrun 2");
    const int vorl = battle::Played::vorl();
    if (savesForItsSkin() && progress.vorlpts[vorl] >= skinPrice) dress();
    if (!savesForItsSkin())
        buyLevels("btnmutation", progress.vorlmutationlvl[vorl], "btnmutationupgrade", "btnmutationcancel",
                  wishes()[vorl].mutations);
    equip();
    player.play("click btnmutationbackidle\nrun 2\nclick btnskills\nrun 2");
    buyLevels("btnskillshow", progress.vorlskilllvl[vorl], "btnskillupgrade", "btnskillclose");
    player.play("click btnskilltoidle\nrun 2");
}

void SimplePlayer::careForTheBaby() {
    constexpr int fullyFed = 200, mostMeals = 5, tapsForAFullBar = 14;
    const int vorl = battle::Played::vorl();
    for (int meal = 0;
         meal < mostMeals && progress.vorlhungrylevel[vorl] < fullyFed && progress.vorlmeatowned[vorl] > 0; ++meal)
        press("btntamafeed", 4);
    for (int tap = 0; tap < tapsForAFullBar; ++tap) press("btntamapet", 0.05f);
    while (press("mctamapoop")) continue;
    player.run(1.5f);
}

// What costs little and keeps the vorl alive, as its words say.
bool SimplePlayer::isAGoodBuy(const Object& cell) {
    constexpr int little = 1000;
    const auto& written = cell.get<ui::parentscript>();
    const std::string& effect = written.txt3->label().text();
    return std::atoi(written.txt2->label().text().c_str()) <= little &&
           (effect.find("health") != effect.npos || effect.find("armour") != effect.npos);
}

void SimplePlayer::decorate(bool onlyGoodBuys) {
    if (onlyGoodBuys ? !ownsItsSkin() : savesForItsSkin()) return;
    press("btntamadecor");
    do {
        for (int cell = 0; cell < 6; ++cell) {
            const std::string button = "btnbuydecor" + numText(cell);
            while (player.canClick(button) && (!onlyGoodBuys || isAGoodBuy(*Object::find(button)->parent())))
                press(button);
        }
    } while (press("btnnextdecor"));
    press("btndecorclose");
}

}  // namespace tests
