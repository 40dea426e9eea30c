#include "game/battle/units/unitarrival.h"

#include "game/battle/loop/view.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/templatelist.h"

namespace battle {
namespace {

const std::map<std::string, float (*)()> landmarks{
    {"lastroad", [] { return battle->lands.objlastroad->x(); }},
    {"right", View::right},
    {"top", View::top},
    {"ground", View::ground},
    {"vorl", [] { return battle->mcvorl->y(); }},
};

float coordinate(Data rule) {
    return landmarks.at(rule[0].text())() + Random::between(rule[1].whole(), rule[2].whole()) / rule[3].number();
}

}  // namespace

const UnitArrival& UnitArrival::of(int kind) {
    static const UnitArrival ordinary;
    static const std::map<int, UnitArrival> rows = [] {
        std::map<int, UnitArrival> read;
        for (const Data row : Content::table("unitarrivals"))
            for (const int number : row["kinds"].wholes())
                read[number] = {row["x"],
                                row["y"],
                                row["mounts"].text(),
                                row["first"].text(),
                                row["street"].flag(),
                                row["hittable"].flag(),
                                row["turned"].flag(),
                                row["hunter"].flag()};
        return read;
    }();
    const auto found = rows.find(kind);
    return found == rows.end() ? ordinary : found->second;
}

std::optional<Vec3> UnitArrival::place() const {
    if (!x) return {};
    return Vec3{coordinate(x), coordinate(y)};
}

CONTENT_CHECK(unitarrivals) {
    for (const Data row : Content::table("unitarrivals")) {
        if (row["mounts"]) TemplateList::checkName(check, row["mounts"]);
        if (!row["x"] && !row["y"]) continue;
        for (const Data rule : {row["x"], row["y"]})
            if (!landmarks.contains(rule[0].text()) || rule[1].whole() > rule[2].whole() || rule[3].number() <= 0)
                check.complain(row, "a place needs x and y, each as [landmark, first, last, divisor]");
    }
}

}  // namespace battle
