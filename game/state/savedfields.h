#pragma once

#include "game/state/save.h"

#include <optional>
#include <variant>

namespace state {

// One of the saved fields. The stores, the record, a new game and the stories all walk their list.
struct SavedField {
    template <class T>
    using Member = T Save::*;
    using Place =
        std::variant<Member<int>, Member<float>, Member<List<int>>, Member<List<float>>, Member<List<List<int>>>,
                     Member<List<List<float>>>, Member<List<List<List<int>>>>, Member<List<List<std::string>>>>;

    // What the outermost list counts, where the text tables decide its length.
    enum class Per { nothing, vorl, secret, armament };

    // The same number for every entry, or one worked out from the first two indices.
    struct Number {
        Number(int same) : number(same) {}
        Number(int (*byIndex)(int, int)) : rule(byIndex) {}
        int at(int first, int second) const { return rule ? rule(first, second) : number; }
        int number = 0;
        int (*rule)(int, int) = nullptr;
    };

    // More than anybody gathers, and far enough from the end of an int to go on counting.
    static constexpr int plenty = 1'000'000'000;

    // What a load lets through: at least all that the game can write.
    struct Range {
        Number lowest = -plenty, highest = plenty;
        bool choice = false;  // outside it, a choice gets its new-game value and an amount the nearest end
    };

    const char* name;
    Place place;
    Per per = Per::nothing;
    List<int> rowLengths{};  // of the further lists, from the outside in
    Number fresh = 0;        // in a new game
    bool resetWithVorl = false;
    std::optional<int> cleared{};  // after clearsavelist, for a single number; lists are emptied
    bool plainArray = false;       // no list in the record, and not emptied
    Range range{};

    SavedField amount(Number lowest, Number highest) const;
    SavedField choice(Number lowest, Number highest) const;

    List<int> lengths() const;  // of all its lists, from the outside in

    // Calls `action` with this field of each of the saves.
    void visit(auto&& action, auto&... saves) const {
        std::visit([&](auto member) { action(saves.*member...); }, place);
    }
};

// In the order of the record's members.
const List<SavedField>& savedFields();

template <class T>
inline constexpr bool isList = false;
template <class T>
inline constexpr bool isList<List<T>> = true;

// Calls `action` with each number in a field's value, and with its first two indices.
template <class T>
void forEachNumber(T& value, const auto& action, int depth = 0, std::array<int, 3> index = {}) {
    if constexpr (isList<T>) {
        for (auto& entry : value) {
            forEachNumber(entry, action, depth + 1, index);
            ++index[depth];
        }
    } else if constexpr (std::is_arithmetic_v<T>) {
        action(value, index[0], index[1]);
    }
}

}  // namespace state
