#pragma once

#include "game/state/save.h"

namespace state {

// Where a player begins, with the whole game or with one vorl again. Nothing here saves.
struct NewGame {
    // Every field at its full length, the quest slots empty. Needs the text lists and the tables.
    static Save values();

    static void begin();  // makes a new game the live one
    static void clearsavelist();
    static void clearlocalvariablesave();
    static void resetvorlmutation(int vorl);
    static void bringBack(int vorl, const Save& from);  // all that such a reset changes, except the quests it draws
};

}  // namespace state
