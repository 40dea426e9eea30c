#pragma once

#include <any>

namespace battle {

// Lets a kind of shot or effect keep things about each of its kind, in a plain type of its own file:
//     shot.own<Boomerang>().boomeranghp = 150;
class OwnState {
    std::any state;

public:
    template <class T>
    T& own() {
        if (!std::any_cast<T>(&state)) state.emplace<T>();
        return *std::any_cast<T>(&state);
    }
};

}  // namespace battle
