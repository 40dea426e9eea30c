#include "engine/content/check.h"

#include "engine/content/content.h"
#include "engine/content/rules.h"

#include <iostream>
#include <set>

namespace engine {
namespace {

std::vector<void (*)(Check&)>& gameRules() {
    static std::vector<void (*)(Check&)> rules;
    return rules;
}

void addObjects(Data objects, std::vector<std::pair<std::string, Data>>& all) {
    for (const auto& [key, object] : objects.entries()) {
        all.emplace_back(object["name"] ? object["name"].text() : key, object);
        addObjects(object["parts"], all);
    }
}

bool raisesItself(Data state, std::string_view event) {
    if (state["enter"].words().contains(std::string(event))) return true;
    for (const Data moment : state["events"])
        for (const Data call : oneOrMany(moment))
            if (call.text() == event || call.text().substr(0, call.text().find(' ')) == event) return true;
    return false;
}

// `second` is what follows the state's number in its key: ",3" or nothing.
bool leadsTo(Data states, int number, const std::string& second, std::string_view event) {
    for (int steps = 0; steps <= states.size(); ++steps) {
        Data state = states[std::to_string(number) + second];
        if (!state) state = states[std::to_string(number)];
        if (raisesItself(state, event)) return true;
        if (!state["next"] || state["then"]) return false;
        number = state["next"].whole();
    }
    return false;
}

void run(void (*rule)(Check&), Check& check) {
    try {
        rule(check);
    } catch (const std::exception& error) {
        check.complaints.push_back(std::string("content: a check broke off: ") + error.what());
    }
}

}  // namespace

void Check::complain(Data where, const std::string& what) { complaints.push_back(where.where() + ": " + what); }

Data Check::needTemplate(Data name) {
    const Data found = Content::templates()[name.text()];
    if (!found) complain(name, "unknown template '" + name.text() + "'");
    return found;
}

Data Check::part(Data object, std::string_view key) {
    std::vector<Data> queue{object};
    for (size_t i = 0; i < queue.size(); ++i) {
        const Data parts = queue[i]["parts"];
        if (const Data found = parts[key]) return found;
        queue.insert(queue.end(), parts.begin(), parts.end());
    }
    return {};
}

// With a second parameter, every variant of the state must do so.
bool Check::raises(Data object, int state, std::string_view event) {
    const Data states = object["states"];
    const std::string number = std::to_string(state);
    bool found = false;
    for (int i = 0; i < states.size(); ++i) {
        const std::string& key = states.keyAt(i);
        if (key != number && !key.starts_with(number + ",")) continue;
        if (!leadsTo(states, state, key.substr(number.size()), event)) return false;
        found = true;
    }
    return found;
}

std::vector<std::pair<std::string, Data>> Check::allObjects() {
    std::vector<std::pair<std::string, Data>> all;
    addObjects(Content::templates(), all);
    for (const Data scene : Content::scenes()) addObjects(scene["parts"], all);
    return all;
}

ContentCheck::ContentCheck(void (*rule)(Check&)) { gameRules().push_back(rule); }

bool checkContent() {
    std::vector<void (*)(Check&)> rules{checkEntries, checkObjects, checkTexts};
    rules.insert(rules.end(), gameRules().begin(), gameRules().end());
    Check check;
    std::set<std::string> distinct;
    // Told rule by rule: a later one may crash on the very mistake that an earlier one has found.
    for (const auto rule : rules) {
        run(rule, check);
        for (const std::string& line : check.complaints)
            if (distinct.insert(line).second) std::cerr << line << '\n';
        check.complaints.clear();
    }
    return distinct.empty() && !Data::misread();
}

}  // namespace engine
