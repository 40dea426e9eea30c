#pragma once

#include "engine/engine.h"

namespace battle {

// Ezer's gifts, healing lazer and wrath, which it does not have yet.
struct Ezer {
    static void createezergiven(Object& /*obje*/) {}
    static void cekezerlazerheal() {}
    static void createnuwrath() {}
    static void updateezernuwrath() {}
};

}  // namespace battle
