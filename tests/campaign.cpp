// One vorl's whole game by real input: campaign VORL SEED [FOLDER for a picture of each half minute].
// campaign --numbers [VORL...] prints the number of each named vorl, or of all.
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"
#include "game/state/texts.h"
#include "tests/support/simpleplayer.h"

#include <strings.h>

#include <iomanip>
#include <iostream>
#include <sstream>

namespace {

using state::splashscript;
using state::Stage;
using tests::LineFailed;

// Battles allowed for one city. The city may fall in the 25th, but needing a 26th ends the
// campaign with an error.
constexpr int mostBattles = 25;
constexpr float longestBattle = 3600;

// Plays the stages in a fixed order and adds a column to `row` after each. Failures are thrown as
// LineFailed, and `row` is public so that main() can still print the columns reached before one.
class Campaign {
public:
    Campaign(int vorl, int seed, const std::string& shots) : vorl(vorl), player(seed), hands(player) {
        player.shotFolder = shots;
        // The hook holds `this`, so a Campaign must stay where it was built.
        if (!shots.empty()) player.afterFrame = [this] { shootNowAndThen(); };
    }

    void play() {
        player.open("main menu");
        row << std::left << std::setw(10) << splashscript::texts.vorlname[vorl] << std::right;
        hands.choose(vorl);
        playUntilScene("upgrade", "the tutorial");
        for (int city = 0; city <= Stage::cloudNine; ++city) raze(city);
        runEndlessly();
        visitTheHollow();
    }

    std::ostringstream row;

private:
    // Fights until the saved progress moves past the city. A battle that does not achieve that is
    // followed by another visit home and another try.
    void raze(int city) {
        const long began = World::frame();
        int battles = 0;
        while (splashscript::progress.vorlcityreached[vorl] == city) {
            if (++battles > mostBattles)
                throw LineFailed("city " + numText(city) + " still stands at level " + numText(level()));
            stayAtHome();
            hands.goToTheFurthestCity();
            playUntilScene("upgrade", "a battle in city " + numText(city));
        }
        if (city == Stage::cloudNine && !sawTheEnding) throw LineFailed("there was no ending");
        // Battles fought, level reached, and frames in whole units of 6000: 14500 frames are shown
        // as 2.
        row << " |" << std::setw(3) << battles << std::setw(3) << level() << std::setw(4)
            << (World::frame() - began) / 6000;
    }

    void runEndlessly() {
        stayAtHome();
        player.play("click btncities\nrun 3\nclick btncity4\nrun 1\nclick btnendlessgo\nuntil scene endless 5");
        player.play("run 1\nclick btngoendless\nuntil scene ingame 5");
        int checkpoints = 0;
        // The level is noted each time while the battle scene is still up, so the last value read
        // there remains once the scene has changed to "endless".
        const auto over = [&] {
            if (Scenes::current() == "ingame") checkpoints = static_cast<int>(player.value("endlesslevel"));
            return Scenes::current() == "endless";
        };
        if (!hands.playUntil(over, longestBattle)) throw LineFailed("the endless run does not end");
        player.play("run 1\nclick btnexitendless\nuntil scene upgrade 5");
        row << " |" << std::setw(8) << checkpoints;
    }

    // Losing is no failure here, unlike in the cities. The outcome is read at the result scene,
    // before the game moves on to "upgrade".
    void visitTheHollow() {
        player.play("run 1.5\nclick btncities\nrun 3\nclick btncity8\nrun 1\nclick btncitygo\nuntil scene ingame 5");
        playUntilScene("result", "the hollow");
        row << " | " << (splashscript::handover.stagewin ? "won" : "lost");
        playUntilScene("upgrade", "its result");
    }

    // The condition also does work: while waiting it presses the ending's buttons away, and
    // sawTheEnding becomes true only if the credits button could be pressed too. raze() relies on
    // that after the last city.
    void playUntilScene(const std::string& scene, const std::string& what) {
        const auto there = [&] {
            if (hands.press("btnendingdone", 1)) sawTheEnding = hands.press("btncreditsokay");
            return Scenes::current() == scene;
        };
        const bool ended = hands.playUntil(there, longestBattle);
        if (!ended && !player.shotFolder.empty()) player.shot("stuck.png");
        if (!ended) throw LineFailed(what + " does not end");
        // Reaching the scene is not enough. A fault in the game's code on the way fails the run as
        // well.
        if (World::faults() > 0) throw LineFailed(what + " had a fault in " + World::lastFault());
    }

    void stayAtHome() {
        player.run(1.5f);
        // The result is not looked at, since the button need not be there on every visit.
        hands.press("btntutorialupgradeok");
        hands.careForTheBaby();
        hands.decorate(true);
        hands.shop();
        hands.decorate();
    }

    int level() const { return ceilwhole(splashscript::progress.vorllevel[vorl]); }

    // Counting from 10000 keeps all names at five digits, so sorting by name is sorting by time:
    // 10000.png, 10001.png and so on.
    void shootNowAndThen() {
        if (World::frame() % framesOf(30) == 0)
            player.shot(numText(10000 + static_cast<int>(World::frame() / framesOf(30))) + ".png");
    }

    const int vorl;
    // Must be declared before `hands`, which is built from it; members are initialised in the
    // order of declaration.
    tests::Player player;
    tests::SimplePlayer hands;
    bool sawTheEnding = false;
};

// Collects the numbers first and prints them only when every word was recognised, so one unknown
// name leaves standard output empty and returns 1.
int printNumbers(std::vector<std::string> wanted) {
    const tests::Player player;  // it loads the texts
    const List<std::string> names = state::Texts::readthis("csvvorlname");
    if (wanted.empty()) wanted.assign(names.begin(), names.end());
    std::string known, numbers;
    for (int vorl = 0; vorl < names.size(); ++vorl)
        known += (vorl ? ", " : "") + names[vorl] + " (" + numText(vorl) + ")";
    for (const std::string& word : wanted) {
        // A word matches as the exact text of a number or as a name in any case. strcasecmp gives
        // 0 for equal names, which ends the search; "03" does not match 3.
        int vorl = 0;
        while (vorl < names.size() && word != numText(vorl) && strcasecmp(word.c_str(), names[vorl].c_str())) ++vorl;
        if (vorl == names.size()) return warn("There is no vorl \"" + word + "\". There are " + known + "."), 1;
        numbers += numText(vorl) + "\n";
    }
    std::cout << numbers;
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    // With nothing after --numbers the range is empty, which printNumbers() takes as a wish for
    // all vorls.
    if (count > 1 && std::string(arguments[1]) == "--numbers") return printNumbers({arguments + 2, arguments + count});
    if (count < 3) return warn("usage: campaign VORL SEED [FOLDER]"), 1;
    // VORL has to be a number, as --numbers prints it: atoi turns a word into 0.
    Campaign campaign(std::atoi(arguments[1]), std::atoi(arguments[2]), count > 3 ? arguments[3] : "");
    try {
        campaign.play();
    } catch (const std::exception& error) {
        // Prints the columns finished so far along with the seed, which is needed to play the same
        // run again.
        std::cout << campaign.row.str() + " FAILED with seed " + arguments[2] + ": " + error.what() + "\n";
        return 1;
    }
    std::cout << campaign.row.str() + "\n";
}
