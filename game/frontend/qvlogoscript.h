#pragma once

#include "engine/engine.h"

namespace frontend {

// The developer's logo: two slashes, a thump of the mark, then its light and sound. Hiding the object ends it.
class QVlogoscript : public Component {
public:
    NEEDED_PART(mcbase1tutuper);
    NEEDED_PART(mcbase2tutuper);
    NEEDED_PART(mclogo);
    NEEDED_PART(mclogolight);

    void go(std::function<void()> whenDone);
};

}  // namespace frontend
