// What the two online buttons open: the account's achievements, and its place on each city's leaderboard.
#include "engine/services/gameservices.h"
#include "game/state/cloudsave.h"
#include "game/state/edition.h"
#include "game/state/secrets.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/btnscript.h"

namespace ui {
namespace {

using state::splashscript;

const Template mcservicesheet{"mcservicesheet"};
constexpr int achievementsText = 252, leaderboardsText = 636;

class servicesheet : public Component {
public:
    struct Line {
        std::string words, rank, score;
    };

    static Ref<servicesheet> open(int title) {
        servicesheet& sheet = spawn(mcservicesheet, Camera::object().position(), Camera::object()).get<servicesheet>();
        sheet.txtheading->setText(splashscript::getinterfacetext(title));
        sheet.draw();
        sheet.txtempty->hide();  // until the answer has come
        return sheet;
    }

    void turn(int by) {
        page = std::clamp(page + by, 0, pages() - 1);
        draw();
    }

    void draw() {
        for (int row = 0; row < mcrows.size(); ++row) {
            const int index = page * mcrows.size() + row;
            mcrows[row]->setActive(index < lines.size());
            if (index >= lines.size()) continue;
            mcrows[row]->part("txtwords")->setText(lines[index].words);
            mcrows[row]->part("txtrank")->setText(lines[index].rank);
            mcrows[row]->part("txtscore")->setText(lines[index].score);
        }
        txtempty->setActive(lines.empty());
        mcpager->setActive(pages() > 1);
        showPage(page, pages(), *txtsheetpage, *btnsheetprev, *btnsheetnext);
    }

    List<Line> lines;

private:
    int pages() const { return std::max(1, (lines.size() + mcrows.size() - 1) / mcrows.size()); }

    PARTS(mcrows);
    NEEDED_PART(txtheading);
    NEEDED_PART(txtempty);
    NEEDED_PART(mcpager);
    NEEDED_PART(txtsheetpage);
    NEEDED_PART(btnsheetprev);
    NEEDED_PART(btnsheetnext);
    int page = 0;
};

// Its object is there only while a player is signed in.
class signedinonly : public Component {
    void enabled() override {
        if (!splashscript::cloudsave.androidlogined) object.hide();
    }
};

servicesheet& sheetOf(const Object& part) {
    servicesheet* sheet = part.find<servicesheet>();
    return sheet ? *sheet : sheetOf(*part.parent());
}

void openLink(const char* key) {
    if (const Data address = Content::table("links")[key]) Application::openAddress(address.text());
}

}  // namespace

COMPONENT(servicesheet);
COMPONENT(signedinonly);

RELAY(btnscript, showachievements) {
    GameServices::client().loadAchievements([sheet = servicesheet::open(achievementsText)](const auto& ids) {
        if (!sheet) return;
        const List<std::string>& known = splashscript::secrets.achievements;
        for (int secret = 0; secret < known.size(); ++secret)
            if (std::ranges::count(ids, known[secret]))
                sheet->lines.add({splashscript::texts.vorlsecretnamelist[secret], "", ""});
        sheet->draw();
    });
}

RELAY(btnscript, showleaderboards) {
    const Ref<servicesheet> sheet = servicesheet::open(leaderboardsText);
    const List<std::string> cities = splashscript::readthis("csvcityname");
    for (const std::string& board : splashscript::edition.androidleaderboardstring) {
        const int city = sheet->lines.size();
        sheet->lines.add({cities[city], "", "-"});
        GameServices::client().loadScores(
            board, GameServices::PageStart::aroundPlayer, 1, [sheet, city](const auto& page) {
                if (!sheet || page.scores.empty() || page.scores[0].userId != GameServices::client().userId()) return;
                sheet->lines[city].rank = "#" + numText(page.scores[0].rank);
                sheet->lines[city].score = page.scores[0].formattedValue;
                sheet->draw();
            });
    }
    sheet->draw();
}

RELAY(btnscript, turnsheet) { sheetOf(self.object).turn(call.number); }

RELAY(btnscript, closesheet) {
    sheetOf(self.object).object.destroy();
    splashscript::nohittingblack();
}

RELAY(btnscript, openchat) { openLink("chat"); }
RELAY(btnscript, opencommunity) { openLink("community"); }

}  // namespace ui
