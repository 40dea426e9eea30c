#pragma once

namespace state {

// What happened to a pet between the last save and now. While the game runs, the den does the counting.
struct PetDecay {
    static void itungselisihwaktu(int vorl);
};

}  // namespace state
