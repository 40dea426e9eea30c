#include "engine/drawing/screen.h"

namespace engine {
namespace {

int chosenWidth = 1280, chosenHeight = 720, nativeWidth = 1280, nativeHeight = 720;
bool full = false;

}  // namespace

int Screen::width() { return chosenWidth; }
int Screen::height() { return chosenHeight; }
bool Screen::fullScreen() { return full; }
int Screen::displayWidth() { return nativeWidth; }
int Screen::displayHeight() { return nativeHeight; }

void Screen::setResolution(int width, int height, bool fullScreen) {
    full = fullScreen;
    if (width <= 0 || height <= 0) return;
    chosenWidth = width;
    chosenHeight = height;
}

Vec2 Screen::pictureSize(int outerWidth, int outerHeight) {
    const Vec2 outer(outerWidth, outerHeight);
    const float wider = (outer.x / outer.y) / (static_cast<float>(chosenWidth) / chosenHeight);
    if (std::abs(wider - 1) < 0.01f) return outer;  // not worth a sliver of a bar
    return wider > 1 ? Vec2{std::round(outer.x / wider), outer.y} : Vec2{outer.x, std::round(outer.y * wider)};
}

void Screen::setDisplay(int width, int height) {
    nativeWidth = width;
    nativeHeight = height;
    setResolution(width, height, false);
}

}  // namespace engine
