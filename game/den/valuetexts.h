#pragma once

#include "engine/engine.h"

namespace den {

// The descriptions of the played vorl's mutations, skills and armaments, with their numbers in place of each X.
// tables/valuetexts says which number that is. A level of -1, not learned, shows the first values.
struct ValueTexts {
    static std::string mutation(int ke, int level);  // with what the next level brings
    static std::string skill(int ke, int level);
    static std::string armament(int type, int level);
    static std::string armamentNext(int type, int level);  // empty at the last level

    static int mutationRow(int ke);  // in the text tables and picture books
    static int skillRow(int ke);

    static std::string figure(float number);  // as the player's language writes it: 1.5 or 1,5
    static std::string yellow(const std::string& words) { return "<color=yellow>" + words + "</color>"; }
};

}  // namespace den
