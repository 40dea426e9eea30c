#include "engine/drawing/fonts.h"

#include "engine/content/content.h"

#include <SDL_ttf.h>

#include <deque>
#include <map>
#include <stdexcept>
#include <tuple>

namespace engine {
namespace {

constexpr int measuringSize = 200, sheetSide = 1024, gap = 2;
constexpr size_t sheetsKeptOverScenes = 2;

// Glyphs are drawn when first needed, row by row onto sheets.
struct Case {
    std::map<Label::Font, TTF_Font*> measuring, drawing;
    std::map<std::tuple<Label::Font, char32_t, int, int>, Fonts::Glyph> glyphs;
    std::map<std::pair<Label::Font, char32_t>, float> advances;
    std::deque<Image> sheets;
    size_t used = 0;
    int x = gap, y = gap, rowHeight = 0;

    Image& placeFor(int width, int height) {
        if (x + width + gap > sheetSide) {
            x = gap;
            y += rowHeight + gap;
            rowHeight = 0;
        }
        if (used == 0 || y + height + gap > sheetSide) {
            if (used == sheets.size()) sheets.push_back({sheetSide, sheetSide});
            sheets[used++].pixels.assign(sheetSide * sheetSide, 0);
            x = y = gap;
            rowHeight = 0;
        }
        rowHeight = std::max(rowHeight, height);
        return sheets[used - 1];
    }
};
Case& letterCase = *new Case;

TTF_Font* opened(std::map<Label::Font, TTF_Font*>& fonts, Label::Font font) {
    TTF_Font*& known = fonts[font];
    if (known) return known;
    static const char* const names[] = {"text", "title", "heavy"};
    const std::string file = Content::folder() + "/fonts/" + names[static_cast<int>(font)] + ".ttf";
    if (TTF_WasInit() || TTF_Init() == 0) known = TTF_OpenFont(file.c_str(), measuringSize);
    if (!known) throw std::runtime_error(file + ": " + TTF_GetError());
    TTF_SetFontHinting(known, TTF_HINTING_NONE);
    return known;
}

Fonts::Glyph drawGlyph(Label::Font name, char32_t letter, int pixels, int outline) {
    TTF_Font* font = opened(letterCase.drawing, name);
    TTF_SetFontSize(font, pixels);
    TTF_SetFontOutline(font, 0);
    int minX = 0, maxY = 0;
    TTF_GlyphMetrics32(font, letter, &minX, nullptr, nullptr, &maxY, nullptr);
    const int left = std::min(0, minX) - outline, top = std::max(TTF_FontAscent(font), maxY) + outline;
    TTF_SetFontOutline(font, outline);
    SDL_Surface* surface = letter == ' ' ? nullptr : TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255});
    if (!surface) return {};

    const int width = std::min(surface->w, sheetSide / 2), height = std::min(surface->h, sheetSide / 2);
    Image& sheet = letterCase.placeFor(width, height);
    const int x = letterCase.x, y = letterCase.y;
    for (int row = 0; row < height; ++row) {
        const auto* from =
            reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + row * surface->pitch);
        for (int i = 0; i < width; ++i) sheet.pixels[(y + row) * sheetSide + x + i] = (from[i] >> 24) * 0x01010101u;
    }
    SDL_FreeSurface(surface);
    ++sheet.version;
    letterCase.x += width + gap;
    const float size = static_cast<float>(pixels);
    return {&sheet,
            {x - 1.f, y - 1.f, x + width + 1.f, y + height + 1.f},
            {(left - 1) / size, (top - height - 1) / size, (left + width + 1) / size, (top + 1) / size}};
}

}  // namespace

const Fonts::Glyph& Fonts::glyph(Label::Font font, char32_t letter, int pixels, int outlinePixels) {
    const auto [entry, isNew] = letterCase.glyphs.try_emplace({font, letter, pixels, outlinePixels});
    if (isNew) entry->second = drawGlyph(font, letter, pixels, outlinePixels);
    return entry->second;
}

void Fonts::sceneChanged() {
    if (letterCase.used <= sheetsKeptOverScenes) return;
    letterCase.glyphs.clear();
    letterCase.used = 0;
}

float Fonts::advance(Label::Font font, char32_t letter) {
    const auto [entry, isNew] = letterCase.advances.try_emplace({font, letter});
    int pixels = 0;
    if (isNew && TTF_GlyphMetrics32(opened(letterCase.measuring, font), letter, nullptr, nullptr, nullptr, nullptr,
                                    &pixels) == 0)
        entry->second = static_cast<float>(pixels) / measuringSize;
    return entry->second;
}

float Fonts::kerning(Label::Font font, char32_t before, char32_t letter) {
    return static_cast<float>(TTF_GetFontKerningSizeGlyphs32(opened(letterCase.measuring, font), before, letter)) /
           measuringSize;
}

float Fonts::capHeight(Label::Font font) {
    int top = 0;
    TTF_GlyphMetrics32(opened(letterCase.measuring, font), 'H', nullptr, nullptr, nullptr, &top, nullptr);
    return static_cast<float>(top) / measuringSize;
}

}  // namespace engine
