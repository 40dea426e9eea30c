#include "game/lobby/leaderboard.h"

#include "engine/drawing/fonts.h"
#include "game/lobby/endlessscript.h"
#include "game/state/cloudsave.h"
#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/ui/parentscript.h"

#include <utility>

namespace lobby {
namespace {

using state::splashscript;

constexpr int openingRows = 5, pagedRows = 6, medals = 2;
constexpr float smallestName = 11;  // pixels

// Players choose names of any width. What could no longer be read is left out.
void writeName(Object& place, const std::string& name) {
    place.setText(name);
    for (int letters = characterCount(name); letters > 0 && TextLayout::of(place.label()).size < smallestName;)
        place.setText(std::string(firstCharacters(name, --letters)) + "...");
}

}  // namespace

RELAY(endlessscript, firstrow) { self.board.goleaderboardindex(Leaderboard::Page::first); }
RELAY(endlessscript, nextrow) { self.board.goleaderboardindex(Leaderboard::Page::next); }
RELAY(endlessscript, prevrow) { self.board.goleaderboardindex(Leaderboard::Page::previous); }

bool Leaderboard::exists() { return splashscript::edition.androidver && splashscript::cloudsave.androidlogined; }

template <class Answer>
std::function<void(const Answer&)> Leaderboard::ifStillWanted(void (Leaderboard::*take)(const Answer&)) {
    return [scene = Ref(house.object.get<endlessscript>()), request = requests, take](const Answer& answer) {
        if (scene && scene->board.requests == request) (scene->board.*take)(answer);
    };
}

void Leaderboard::goleaderboardindex(Page highscorecommand) {
    const GameServices::ScorePage before = std::exchange(page, {});
    ++requests;
    for (const Obj& row : mcranklist) row->hide();
    txtnoscores->hide();
    mcboard->setActive(exists());
    if (!exists()) return;

    GameServices& services = GameServices::client();
    const auto answer = ifStillWanted(&Leaderboard::prosesthisdata);
    const bool paging = highscorecommand == Page::next || highscorecommand == Page::previous;
    if (paging && !before.scores.empty())
        return services.loadMoreScores(highscorecommand == Page::next ? before.next : before.previous, pagedRows,
                                       answer);
    using Start = GameServices::PageStart;
    services.loadScores(splashscript::edition.androidleaderboardstring[splashscript::handover.cityselected],
                        highscorecommand == Page::first ? Start::top : Start::aroundPlayer, openingRows, answer);
}

void Leaderboard::prosesthisdata(const GameServices::ScorePage& answer) {
    page = answer;
    txtnoscores->setActive(page.scores.empty());
    std::vector<std::string> useridtemp;
    for (const GameServices::Score& score : page.scores) useridtemp.push_back(score.userId);
    if (!useridtemp.empty()) GameServices::client().loadNames(useridtemp, ifStillWanted(&Leaderboard::loadrankdisplay));
}

void Leaderboard::loadrankdisplay(const std::vector<GameServices::User>& users) {
    for (int row = 0; row < std::min(mcranklist.size(), static_cast<int>(page.scores.size())); ++row) {
        const GameServices::Score& score = page.scores[row];
        const auto user = std::ranges::find(users, score.userId, &GameServices::User::id);
        const ui::parentscript& parts = mcranklist[row]->get<ui::parentscript>();
        mcranklist[row]->show();
        mcranklist[row]->setState(score.userId == GameServices::client().userId());
        parts.mc2->setActive(score.rank <= medals);
        parts.mc2->setState(score.rank - 1);
        parts.txt3->setText(score.rank <= medals ? "" : "#" + numText(score.rank));
        writeName(*parts.txt2, user != users.end() ? user->name : "-");
        parts.txt1->setText(score.formattedValue);
    }
}

}  // namespace lobby
