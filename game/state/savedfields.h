#pragma once

#include "game/state/save.h"

#include <optional>
#include <variant>

namespace state {

// One of the 45 saved fields. The stores, the record, a new game and the stories all walk their list.
struct SavedField {
    template <class T>
    using Member = T Save::*;
    using Place =
        std::variant<Member<int>, Member<float>, Member<List<int>>, Member<List<float>>, Member<List<List<int>>>,
                     Member<List<List<float>>>, Member<List<List<List<int>>>>, Member<List<List<std::string>>>>;

    // What the outermost list counts, where the text tables decide its length.
    enum class Per { nothing, vorl, secret, armament };

    // The value in a new game: the same number everywhere, or one worked out from the first two indices.
    struct Fresh {
        Fresh(int same) : number(same) {}
        Fresh(int (*byIndex)(int, int)) : rule(byIndex) {}
        int at(int first, int second) const { return rule ? rule(first, second) : number; }
        int number = 0;
        int (*rule)(int, int) = nullptr;
    };

    const char* name;
    Place place;
    Per per = Per::nothing;
    List<int> rowLengths{};  // of the further lists, from the outside in
    Fresh fresh = 0;
    bool resetWithVorl = false;
    std::optional<int> cleared{};  // after clearsavelist, for a single number; lists are emptied
    bool plainArray = false;       // no list in the record, and not emptied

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

}  // namespace state
