#include "game/ui/savesonquit.h"

#include "game/state/splashscript.h"
#include "game/ui/parentscript.h"

namespace ui {

COMPONENT(savesonquit);

// The den has to gather its own state before it saves.
void savesonquit::save() {
    if (!tellScene("prepsavegame")) state::splashscript::savegame();
}

}  // namespace ui
