#include "game/battle/units/meatscript.h"

namespace battle {

COMPONENT(meatscript);

}  // namespace battle
