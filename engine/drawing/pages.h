#pragma once

#include "engine/drawing/painter.h"

namespace engine {

// Where pages are held in place of the main memory. Their images then have a size but no pixels.
class PageKeeper {
public:
    virtual void keep(const Image& page, int firstRow, int rows, const uint32_t* pixels) = 0;
    virtual void drop(const Image& page) = 0;

protected:
    ~PageKeeper() = default;
};

// The baked pages of pictures. What the scene is likely to show is read ahead, anything else when it is
// drawn, and what is no longer needed is let go.
class Pages {
public:
    static const Image* numbered(int number);  // null when it cannot be read; good until beforePicture()
    static void beforePicture(const Drawing& drawing);
    static void sceneChanged();
    static void dropAll();

    static size_t bytesHeld();
    static double secondsReading();  // of the processor's time, since the program began
};

}  // namespace engine
