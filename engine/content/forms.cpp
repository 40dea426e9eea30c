#include "engine/content/forms.h"

#include "engine/contacts/layer.h"
#include "engine/content/content.h"
#include "engine/drawing/sortinglayer.h"

namespace engine {
namespace {

bool isNumbers(Data list, int fewest, int most) {
    return list.isList() && list.size() >= fewest && list.size() <= most &&
           std::all_of(list.begin(), list.end(), [](Data item) { return item.isNumber(); });
}

bool isOneOf(Data value, const std::string& choice) {
    return (" " + choice + " ").find(" " + value.text() + " ") != std::string::npos;
}

template <class Lookup>
bool isKnown(Lookup lookup) {
    try {
        lookup();
        return true;
    } catch (const Missing&) {
        return false;
    }
}

}  // namespace

void Form::check(Check& check, const std::string& key, Data value) const {
    const auto must = [&](bool holds, const std::string& be) {
        if (!holds)
            check.complain(value,
                           "'" + key + "' must be " + be + (value.isValue() ? ", not '" + value.text() + "'" : ""));
    };
    const auto known = [&](bool holds, const std::string& kind) {
        if (!holds) check.complain(value, "unknown " + kind + " '" + value.text() + "'");
    };
    Color parsed;
    switch (shape) {
        case own: return;
        case text: return must(value.isValue(), "a single value");
        case number: return must(value.isNumber(), "a number");
        case flag: return must(isOneOf(value, "true false yes no on off 1 0"), "true or false");
        case point: return must(isNumbers(value, 2, 3), "[x, y]");
        case scale: return must(value.isNumber() || isNumbers(value, 2, 3), "a number or [x, y]");
        case color: return must(parseColor(value.text(), parsed) || isNumbers(value, 3, 4), "a colour");
        case words: return must(isOneOf(value, choice), std::string("one of: ") + choice);
        case layer: return known(isKnown([&] { Layer::named(value.text()); }), "layer");
        case sorting: return known(isKnown([&] { return SortingLayer(value.text()); }), "sorting layer");
        case sound: return known(Content::sounds()[value.text()].isValue(), "sound");
    }
}

void checkMap(Check& check, const std::string& what, Data map, const Forms& forms) {
    if (!map) return;
    if (!map.isMap()) return check.complain(map, "'" + what + "' must be a map");
    for (const auto& [key, value] : map.entries()) {
        const auto form = forms.find(key);
        if (form == forms.end()) check.complain(value, "unknown key '" + key + "' in " + what);
        else form->second.check(check, key, value);
    }
}

}  // namespace engine
