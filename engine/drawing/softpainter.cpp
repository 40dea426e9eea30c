// Paints without a graphics card: for such machines, and for the pictures of the headless player.
#include "engine/drawing/painter.h"

#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <thread>

namespace engine {
namespace {

constexpr uint32_t ink = 0xff2a0d1b;
constexpr uint32_t evenBytes = 0x00ff00ff;
constexpr int rowsInABand = 32;

// Two channels at a time; a share runs from 0 to 256.
inline uint32_t mixed(uint32_t a, uint32_t b, uint32_t share) {
    const uint32_t even = ((a & evenBytes) * (256 - share) + (b & evenBytes) * share) >> 8;
    const uint32_t odd = (a >> 8 & evenBytes) * (256 - share) + (b >> 8 & evenBytes) * share;
    return (even & evenBytes) | (odd & ~evenBytes);
}

inline uint32_t sum(uint32_t a, uint32_t b) {
    uint32_t even = (a & evenBytes) + (b & evenBytes), odd = (a >> 8 & evenBytes) + (b >> 8 & evenBytes);
    even |= (even >> 8 & 0x00010001) * 255;
    odd |= (odd >> 8 & 0x00010001) * 255;
    return (even & evenBytes) | (odd & evenBytes) << 8;
}

uint32_t shareOf(float value) { return static_cast<uint32_t>(std::clamp(value, 0.f, 1.f) * 256); }

class Brush {
public:
    explicit Brush(const Patch& patch)
        : patch(patch),
          red(shareOf(patch.color.r * patch.color.a)),
          green(shareOf(patch.color.g * patch.color.a)),
          blue(shareOf(patch.color.b * patch.color.a)),
          alpha(patch.additive ? 0 : shareOf(patch.color.a)),
          plain(red == 256 && green == 256 && blue == 256 && alpha == 256) {}

    void paint(uint32_t* row, int y, int from, int to) const {
        const Image& image = *patch.image;
        const Vec2 first = patch.imagePoint({from + 0.5f, y + 0.5f}) - Vec2{0.5f, 0.5f};
        const int64_t left = fixed(std::max(0.f, patch.source.left - 1)),
                      top = fixed(std::max(0.f, patch.source.bottom - 1));
        const int64_t right = fixed(std::min<float>(patch.source.right, image.width - 1)) - 1;
        const int64_t bottom = fixed(std::min<float>(patch.source.top, image.height - 1)) - 1;
        const int64_t du = fixed(patch.perX.x), dv = fixed(patch.perX.y);
        int64_t u = fixed(first.x), v = fixed(first.y);
        for (int x = from; x < to; ++x, u += du, v += dv) {
            const int64_t cu = std::min(std::max(u, left), right), cv = std::min(std::max(v, top), bottom);
            const uint32_t* at = image.pixels.data() + (cv >> 16) * image.width + (cu >> 16);
            const uint32_t a = at[0], b = at[1], c = at[image.width], d = at[image.width + 1];
            uint32_t pixel = a;
            if (a != b || c != d || a != c)
                pixel = mixed(mixed(a, b, cu >> 8 & 255), mixed(c, d, cu >> 8 & 255), cv >> 8 & 255);
            if (pixel == 0) continue;
            if (!plain) pixel = tinted(pixel);
            const uint32_t cover = pixel >> 24;
            row[x] = cover == 255 ? pixel : sum(pixel, mixed(row[x], 0, cover + (cover >> 7))) | 0xff000000;
        }
    }

private:
    static int64_t fixed(float value) { return static_cast<int64_t>(std::clamp(value, -1e6f, 1e6f) * 65536); }
    uint32_t tinted(uint32_t p) const {
        return (p & 255) * red >> 8 | ((p >> 8 & 255) * green >> 8) << 8 | ((p >> 16 & 255) * blue >> 8) << 16 |
               ((p >> 24) * alpha >> 8) << 24;
    }
    const Patch& patch;
    uint32_t red, green, blue, alpha;
    bool plain;
};

int firstPixelFrom(float edge, int low, int high) {
    return static_cast<int>(std::ceil(std::clamp<float>(edge - 0.5f, low, high)));
}

void paintBand(const Drawing& drawing, Image& canvas, int top, int bottom) {
    std::fill(canvas.pixels.begin() + top * canvas.width, canvas.pixels.begin() + bottom * canvas.width, ink);
    for (const Patch& patch : drawing.patches) {
        const Vec2* corner = &drawing.corners[patch.firstCorner];
        const auto [highest, lowest] =
            std::minmax_element(corner, corner + patch.corners, [](Vec2 a, Vec2 b) { return a.y < b.y; });
        const int from = firstPixelFrom(highest->y, top, bottom), to = firstPixelFrom(lowest->y, top, bottom);
        if (from >= to) continue;
        const Brush brush(patch);
        for (int y = from; y < to; ++y) {
            const float middle = y + 0.5f;
            float left = 1e9f, right = -1e9f;
            for (int i = 0, j = patch.corners - 1; i < patch.corners; j = i++) {
                const Vec2 a = corner[i], b = corner[j];
                if ((a.y <= middle) == (b.y <= middle)) continue;
                const float x = a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y);
                left = std::min(left, x);
                right = std::max(right, x);
            }
            if (left < right)
                brush.paint(&canvas.pixels[y * canvas.width], y, firstPixelFrom(left, 0, canvas.width),
                            firstPixelFrom(right, 0, canvas.width));
        }
    }
}

}  // namespace

void paintInSoftware(const Drawing& drawing, Image& canvas) {
    canvas.width = drawing.width;
    canvas.height = drawing.height;
    canvas.pixels.resize(static_cast<size_t>(canvas.width) * canvas.height);
    std::atomic<int> nextRow = 0;
    const auto work = [&] {
        for (int top; (top = nextRow.fetch_add(rowsInABand)) < canvas.height;)
            paintBand(drawing, canvas, top, std::min(top + rowsInABand, canvas.height));
    };
    std::vector<std::jthread> others;
    for (unsigned i = 1; i < std::min(std::thread::hardware_concurrency(), 6u); ++i) others.emplace_back(work);
    work();
}

bool savePicture(const char* file, int width, int height) {
    Drawing drawing;
    Image canvas;
    drawWorld(drawing, width, height);
    paintInSoftware(drawing, canvas);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(canvas.pixels.data(), width, height, 32, width * 4,
                                                              SDL_PIXELFORMAT_ABGR8888);
    const bool saved = surface && IMG_SavePNG(surface, file) == 0;
    SDL_FreeSurface(surface);
    return saved;
}

}  // namespace engine
