#pragma once

#include "engine/engine.h"

namespace frontend {

// The choice of language. It is saved when the options close.
class MenuLabels {
public:
    static std::string languageName();
    static void nextlanguage(int ke);
    static void reloadlanguage();  // the shared texts, then everything that shows them
};

}  // namespace frontend
