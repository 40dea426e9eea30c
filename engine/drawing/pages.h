#pragma once

#include "engine/drawing/painter.h"

namespace engine {

// The baked pages of pictures. Each is read when it is first drawn, unless it has been read ahead.
class Pages {
public:
    static const Image* numbered(int number);  // null when it cannot be read
    static void loadAhead();                   // on a thread of its own, so that no battle waits for a page
    static void stopLoading();
};

}  // namespace engine
