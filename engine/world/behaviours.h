#pragma once

#include "engine/world/entries.h"

#include <initializer_list>
#include <string>
#include <unordered_map>

namespace engine {

// A table from a behaviour word to its step, into which any file enters its own rows:
//     static const Behaviours<humanscript> rows{{"run", run}, {"hide", hide}};
//     Behaviours<humanscript>::run(behavior, *this);
// A word that waits for a clip, or for somebody else, has an empty step: {"scared", {}}.
// A component with several such tables tells them apart by a tag type.
template <class T, class Tag = T>
class Behaviours {
public:
    using Step = void (*)(T&);
    struct Row {
        Step step;
        Entries::Place place;
    };

    Behaviours(std::initializer_list<std::pair<const char*, Step>> rows,
               Entries::Place place = Entries::Place::current()) {
        for (const auto& [word, step] : rows)
            if (const auto [row, isNew] = table().emplace(word, Row{step, place}); !isNew)
                Entries::refuse("the word '" + row->first + "'", place, row->second.place);
    }

    static bool run(const std::string& word, T& self) {
        const auto row = table().find(word);
        if (row == table().end()) return false;
        if (row->second.step) row->second.step(self);
        return true;
    }

    // False for a word that only waits.
    static bool acts(const std::string& word) {
        const auto row = table().find(word);
        return row != table().end() && row->second.step;
    }

    static const std::unordered_map<std::string, Row>& rows() { return table(); }

private:
    static std::unordered_map<std::string, Row>& table() {
        static std::unordered_map<std::string, Row> rows;
        return rows;
    }
};

}  // namespace engine
