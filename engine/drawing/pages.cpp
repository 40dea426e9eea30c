#include "engine/drawing/pages.h"

#include <SDL_image.h>

#include <cstring>
#include <mutex>
#include <thread>

#include "engine/application/log.h"
#include "engine/content/content.h"

namespace engine {
namespace {

constexpr size_t mostPixelsAhead = 48'000'000;

struct Page {
    std::once_flag read;
    Image image;
};
std::jthread reader;

Image readImage(const std::string& file) {
    Image image;
    SDL_Surface* loaded = IMG_Load(file.c_str());
    SDL_Surface* surface = loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_ABGR8888, 0) : nullptr;
    if (surface) {
        image = {surface->w, surface->h, std::vector<uint32_t>(static_cast<size_t>(surface->w) * surface->h)};
        for (int y = 0; y < surface->h; ++y)
            std::memcpy(&image.pixels[y * surface->w], static_cast<char*>(surface->pixels) + y * surface->pitch,
                        surface->w * 4);
    } else {
        warn(file + ": " + IMG_GetError());
    }
    SDL_FreeSurface(surface);
    SDL_FreeSurface(loaded);
    return image;
}

}  // namespace

const Image* Pages::numbered(int number) {
    static std::vector<Page> pages(Content::pages().size());
    if (number < 0 || number >= static_cast<int>(pages.size())) return nullptr;
    Page& page = pages[number];
    std::call_once(page.read,
                   [&] { page.image = readImage(Content::folder() + "/" + Content::pages()[number].text()); });
    return page.image.pixels.empty() ? nullptr : &page.image;
}

// The pages with the most pictures first: they are the likeliest to be needed in the middle of a fight.
void Pages::loadAhead() {
    IMG_Init(IMG_INIT_PNG);
    std::vector<std::pair<int, int>> uses;
    for (int page = 0; page < Content::pages().size(); ++page) uses.emplace_back(0, page);
    for (const Data picture : Content::pictures())
        if (picture["page"] && picture["drawn"].flag()) ++uses[picture["page"].whole()].first;
    std::sort(uses.rbegin(), uses.rend());
    reader = std::jthread([uses](std::stop_token stop) {
        size_t pixels = 0;
        for (const auto& [count, page] : uses) {
            if (stop.stop_requested() || count == 0 || pixels > mostPixelsAhead) return;
            if (const Image* image = numbered(page)) pixels += image->pixels.size();
        }
    });
}

void Pages::stopLoading() { reader = {}; }

}  // namespace engine
