#pragma once

#include "engine/engine.h"

namespace den {

// What the den sells for mutation points, from tables/mutationcosts, decorcosts and petcosts.
struct Prices {
    List<List<List<float>>> mutationcost;  // [vorl][mutation][level to be reached]
    List<List<int>> decorcost;             // [vorl][item]; -1 for the stickers, which follow the items
    List<List<int>> decoramount;           // [vorl][item]: how many levels it has
    List<int> petslotcost;                 // [slots unlocked so far]
    List<int> petupgradecost;              // [level to be reached]

    static const Prices& all();
};

}  // namespace den
