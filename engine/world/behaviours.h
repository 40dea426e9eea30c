#pragma once

#include <initializer_list>
#include <string>
#include <unordered_map>

namespace engine {

// A table from a behaviour word to its step, into which any file enters its own rows:
//     static const Behaviours<humanscript> rows{{"run", run}, {"hide", hide}};
//     Behaviours<humanscript>::run(behavior, *this);
// A component with several such tables tells them apart by a tag type.
template <class T, class Tag = T>
class Behaviours {
public:
    using Step = void (*)(T&);
    Behaviours(std::initializer_list<std::pair<const std::string, Step>> rows) { table().insert(rows); }

    static bool run(const std::string& word, T& self) {
        const auto row = table().find(word);
        if (row == table().end()) return false;
        row->second(self);
        return true;
    }

private:
    static std::unordered_map<std::string, Step>& table() {
        static std::unordered_map<std::string, Step> rows;
        return rows;
    }
};

}  // namespace engine
