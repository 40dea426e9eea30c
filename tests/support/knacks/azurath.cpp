// Azurath turns every shard into a golem, also when nothing is in sight yet.
#include "game/battle/vorl/azurath/azurath.h"

#include "game/battle/vorl/played.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::Azurath;

bool summonAGolem(SimplePlayer& hands) {
    return !battle::room<Azurath>().iceshardnow.empty() && hands.useSkill(Azurath::golemSlot);
}

const Knack golems{battle::Vorl::azurath, summonAGolem};
const Wishes wishes{battle::Vorl::azurath, 3, {0, 3, 4, 9}};

}  // namespace
}  // namespace tests
