#include "game/den/dentemplates.h"

#include "game/den/prices.h"

namespace den {
namespace {

int itemsOf(int vorl) { return Prices::all().decorcost[vorl].indexOf(-1); }

std::string pictureKey(int vorl, int entry) {
    const int items = itemsOf(vorl);
    return entry >= items ? "sticker" + numText(entry - items) : "decor" + numText(vorl + 1) + "-" + numText(entry);
}

}  // namespace

Template DenTemplates::home(int vorl) { return Template::named("home" + numText(vorl + 1)); }
Template DenTemplates::baby(int vorl) { return Template::named("baby" + numText(vorl + 1)); }
Template DenTemplates::decorations(int vorl) { return Template::named("mcvorldecor" + numText(vorl + 1)); }

Template DenTemplates::picture(int vorl, int entry) { return Template::named(pictureKey(vorl, entry)); }

CONTENT_CHECK(dens) {
    constexpr int eating = 1;
    for (const Data row : Content::table("decorcosts")) {
        const int vorl = row["vorl"].whole();
        const Template baby = DenTemplates::baby(vorl), decorations = DenTemplates::decorations(vorl);
        if (!baby || !decorations) continue;
        if (!baby.data()["states"][numText(eating)]["loop"].flag())
            check.complain(baby.data(), baby.key() + " takes one bite only: its eating clip must loop");

        const List<int>& levels = Prices::all().decoramount[vorl];
        for (int entry = 0; entry < levels.size(); ++entry) {
            const std::string item = "item" + numText(entry);
            const Data pieces = decorations.data()["parts"][item]["parts"];
            if (!DenTemplates::picture(vorl, entry))
                check.complain(decorations.data(), item + " has no picture for the shop, " + pictureKey(vorl, entry));
            if (entry < itemsOf(vorl) && pieces.size() != levels[entry])
                check.complain(pieces ? pieces : decorations.data(),
                               item + " is sold in " + numText(levels[entry]) + " levels and needs a piece for each");
        }
    }
}

}  // namespace den
