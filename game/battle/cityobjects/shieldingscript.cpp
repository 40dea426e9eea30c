#include "game/battle/cityobjects/shieldingscript.h"

#include "game/battle/cityobjects/buildingscript.h"

namespace battle {

COMPONENT(shieldingscript);

// Secret houses do not sink yet: they stand until they are broken.
void buildingscript::gowaitshielding() {}

}  // namespace battle
