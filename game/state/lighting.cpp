#include "game/state/lighting.h"

#include "game/state/edition.h"
#include "game/state/splashscript.h"

namespace state {

void Lighting::playlumvik(std::string_view tipe, bool /*loop*/) {
    if (!splashscript::edition.lumvikactivated || !splashscript::edition.lumvikversion) return;
    for (const char* device : {"KB", "MP", "M", "HS", "KP", "CL"}) trace(std::string(tipe) + device + ".glimra");
}

}  // namespace state
