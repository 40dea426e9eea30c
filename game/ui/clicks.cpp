#include "game/ui/clicks.h"

#include "game/state/lighting.h"
#include "game/ui/btnscript.h"
#include "game/ui/parentscript.h"
#include "game/ui/savesonquit.h"
#include "game/ui/soundtable.h"

#include <optional>

namespace ui {
namespace {

constexpr std::string_view buttonItself = "btnscript";

// In the order of Click::Manner.
const List<std::string> manners{"", "still", "smash", "selectable", "tooltip", "tile", "card", "knob", "step"};

bool declared(const std::string& component, const std::string& operation) {
    const ComponentType* type = ComponentType::named(component);
    return type && type->operations.contains(operation);
}

Click readRow(const std::string& component, const std::string& key, Data data) {
    Click row;
    row.pattern = key.ends_with('*');
    row.name = key.substr(0, key.size() - row.pattern);
    row.sound = data["sound"].whole(-1);
    row.component = component;
    row.operation = data["call"].text();
    row.argument = data["with"].text();
    row.word = data["word"].text();
    row.over = data["over"].text();
    row.press = data["press"].text();
    row.leave = data["leave"].text();
    row.manner = static_cast<Click::Manner>(std::max(0, manners.indexOf(data["manner"].text())));
    return row;
}

const List<Click>& rows() {
    static const List<Click> all = [] {
        List<Click> read;
        for (const auto& [component, buttons] : Content::table("clicks").entries())
            for (const auto& [key, data] : buttons.entries()) read.add(readRow(component, key, data));
        return read;
    }();
    return all;
}

bool inThisScene(const Click& row) {
    const Obj mader = Object::find("MADER");
    return mader && std::ranges::any_of(mader->allComponents(),
                                        [&](const auto& component) { return component->type().name == row.component; });
}

std::optional<int> argumentOf(const Click& row, Object& button) {
    if (row.argument.empty()) return 0;
    if (row.argument == "ke") return button.get<btnscript>().ke;
    if (row.argument == "parent ke") return Obj(button.parent())->get<parentscript>().ke;
    if (row.argument != "digit") return std::atoi(row.argument.c_str());
    const char last = button.name().back();
    if (last < '0' || last > '9') return std::nullopt;
    return last - '1';
}

}  // namespace

// Two scenes may give one name different meanings.
const Click* Clicks::find(std::string_view name) {
    const Click* exact = nullptr;
    for (const Click& row : rows())
        if (!row.pattern && row.name == name && (!exact || inThisScene(row))) exact = &row;
    if (exact) return exact;
    for (const Click& row : rows())
        if (row.pattern && name.find(row.name) != name.npos) return &row;
    return nullptr;
}

void Clicks::dispatch(const Click& row, Object& button) {
    SoundTable::playthissound(row.sound);
    const std::optional<int> number = argumentOf(row, button);
    if (row.operation.empty() || !number) return;
    if (row.component == buttonItself) button.call(row.operation, {*number, &button});
    else if (inThisScene(row)) tellScene(row.operation, {*number, &button});
}

const std::string& Clicks::word(const Call& call) {
    const Click* row = find(Obj(call.sender)->name());
    if (!row) throwMissing("the sender is no known button");
    return row->word;
}

RELAY(btnscript, quitgame) {
    savesonquit::save();
    state::Lighting::stoplumvik();
    Application::quit();
}

CONTENT_CHECK(clickrows) {
    const List<std::string> arguments{"", "digit", "ke", "parent ke"};
    for (const auto& [component, buttons] : Content::table("clicks").entries())
        for (const Data row : buttons) {
            for (const char* moment : {"call", "over", "press", "leave"})
                if (row[moment] && !declared(component, row[moment].text()))
                    check.complain(row, component + " lacks the operation '" + row[moment].text() + "'");
            if (!manners.contains(row["manner"].text())) check.complain(row, "unknown manner");
            if (!row["with"].isNumber() && !arguments.contains(row["with"].text()))
                check.complain(row, "`with` is a number, digit, ke or parent ke");
            if (row["sound"].whole() >= Content::table("sounds").size()) check.complain(row, "unknown sound");
        }
}

static void checkButtons(Check& check, Data objects) {
    for (const auto& [key, object] : objects.entries()) {
        if (object["abstract"].flag()) continue;  // those that are like it give the names
        checkButtons(check, object["parts"]);
        if (!object["btnscript"]) continue;
        const std::string name = object["name"] ? object["name"].text() : key;
        if (!Clicks::find(name))
            check.complain(object["name"] ? object["name"] : object,
                           "tables/clicks.yaml does not know the button '" + name + "'");
    }
}

CONTENT_CHECK(buttons) {
    checkButtons(check, Content::templates());
    for (const Data scene : Content::scenes()) checkButtons(check, scene["parts"]);
}

}  // namespace ui
