// What is baked by other programs or only copied: sounds, fonts and their licences.
#pragma once

#include "tools/baker/workshop.h"

namespace baker {

Tree bakeSounds(const Workshop& shop);  // clip name to seconds
void copyFonts(const Workshop& shop);   // throws when one is not installed
void copyLicences(const Workshop& shop);

}  // namespace baker
