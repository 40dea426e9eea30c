#pragma once

#include "engine/world/geometry.h"

#include <vector>

namespace engine {

// Pixels as bytes R, G, B, A with the alpha multiplied in.
struct Image {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;
    int version = 0;  // raised by whoever changes the pixels
};

// A convex piece of an image, placed on the canvas. Canvas points are pixels from the upper left.
struct Patch {
    const Image* image = nullptr;
    Box source;               // the pixels of the image that may be read
    Vec2 origin, perX, perY;  // canvas point to image point
    Color color;
    bool additive = false;
    int firstCorner = 0, corners = 0;

    Vec2 imagePoint(Vec2 canvas) const { return origin + perX * canvas.x + perY * canvas.y; }
};

class PageKeeper;

// One picture of the world, back to front.
struct Drawing {
    int width = 0, height = 0;
    PageKeeper* keeper = nullptr;  // the card that will paint it, if any
    bool moreWillFollow = false;   // pages are read ahead for those
    std::vector<Patch> patches;
    std::vector<Vec2> corners;
};

// `share` says how far from the places of keepPlaces() towards the present ones things are drawn.
void drawWorld(Drawing& drawing, int width, int height, float share = 1);
void keepPlaces();
void paintInSoftware(const Drawing& drawing, Image& canvas);
bool savePicture(const char* file, int width, int height);

}  // namespace engine
