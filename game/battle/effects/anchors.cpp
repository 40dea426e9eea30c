#include "game/battle/effects/anchors.h"

#include "engine/content/forms.h"
#include "game/battle/effects/amount.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/lands.h"

namespace battle {
namespace {

const std::map<std::string, float (*)()> landmarks{
    {"lastroad", [] { return battle->lands.objlastroad->x(); }},
    {"right", View::right},
    {"top", View::top},
    {"bottom", View::bottom},
    {"ground", View::ground},
    {"vorl", [] { return battle->mcvorl->y(); }},
};

}  // namespace

float anchoredAt(Data rule, float asked) {
    const auto landmark = landmarks.find(rule["from"].text());
    return (landmark == landmarks.end() ? asked : landmark->second()) + drawAmount(rule["add"]);
}

void checkAnchor(Check& check, Data rule) {
    static const Forms forms{
        {"from", {Form::text}}, {"add", {Form::own}}, {"heights", {Form::number}}, {"perslot", {Form::number}}};
    if (!rule) return;
    checkMap(check, "a place", rule, forms);
    const std::string name = rule["from"].text();
    if (name != "asked" && !landmarks.contains(name)) check.complain(rule, "no anchor is called " + name);
    checkAmount(check, rule["add"]);
}

}  // namespace battle
