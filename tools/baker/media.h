// What is baked by other programs or only copied: sounds and fonts.
#pragma once

#include "tools/baker/workshop.h"

namespace baker {

Tree bakeSounds(const Workshop& shop);  // clip name to seconds
void copyFonts(const Workshop& shop);

}  // namespace baker
