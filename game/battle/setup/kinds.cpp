#include "game/battle/setup/kinds.h"

#include "game/battle/setup/stage.h"
#include "game/battle/setup/templatelist.h"

namespace battle {

static Kinds::Stat statOf(Data row) {
    const float hitPoints = row["hp"].whole(), attack = row["attack"].whole();
    return {hitPoints, attack, row["firing"].number(), row["reload"].number()};
}

void Kinds::load() {
    buildingduniamulailist.resize(Stage::count);
    for (const Data row : Content::table("buildingkinds")) {
        for (const int stage : row["stages"].wholes()) buildingduniamulailist[stage].add(buildingdata.size());
        buildingdata.add(TemplateList::ofKeys(row["templates"].words()));
        buildingstat.add(statOf(row));
        buildingcarbeha.add(row["carbeha"].text());
        buildingwatervaporstat.add(row["pickups"].whole());
        buildingmaxhuman.add(row["shelter"].whole());
        buildinghuman.add(row["civilians"].wholes());
    }
    buildingstattemp = buildingstat;

    for (const Data row : Content::table("unitkinds")) {
        humanlinkagelist.add(TemplateList::ofKeys(row["templates"].words()));
        humandata.add(statOf(row));
        humantipe.add(row["tipe"].text());
    }
    humandatatemp = humandata;

    fireballdamage = carexplosiondamage = 100 * currentStage() + 100;
}

CONTENT_CHECK(kinds) {
    for (const char* name : {"buildingkinds", "unitkinds"}) {
        int kind = 0;
        for (const Data row : Content::table(name)) {
            if (row["kind"].whole() != kind) check.complain(row, "kind " + numText(kind) + " belongs in this row");
            TemplateList::checkKeys(check, row["templates"]);
            ++kind;
        }
    }
    for (const Data row : Content::table("buildingkinds"))
        if (row["civilians"].wholes().size() != row["templates"].words().size())
            check.complain(row, "each template needs its number of civilians");
}

}  // namespace battle
