#pragma once

#include "engine/engine.h"

namespace den {

// What each vorl has of its own in the den, from templates/dens. Only the played one's is ever made.
struct DenTemplates {
    static Template home(int vorl);
    static Template baby(int vorl);
    static Template decorations(int vorl);         // a part for each item, and in it a piece for each level
    static Template picture(int vorl, int entry);  // one piece of an item, or after the items a sticker
};

}  // namespace den
