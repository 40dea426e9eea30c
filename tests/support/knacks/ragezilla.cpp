// Ragezilla lives by its claw, which heals it, and by its beam.
#include "game/battle/vorl/played.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

const Wishes wishes{battle::Vorl::ragezilla, 3, {4, 5, 9}};

}  // namespace
}  // namespace tests
