#pragma once

#include "engine/drawing/label.h"
#include "engine/drawing/painter.h"

namespace engine {

// Lengths are shares of the font size.
class Fonts {
public:
    struct Glyph {
        const Image* image = nullptr;  // null for a blank
        Box rect;                      // on the image
        Box box;                       // from the pen on the base line, y up
    };
    static const Glyph& glyph(Label::Font font, char32_t letter, int pixels, int outlinePixels);
    static void sceneChanged();  // when glyphs have piled up, their sheets are begun anew
    static float advance(Label::Font font, char32_t letter);
    static float kerning(Label::Font font, char32_t before, char32_t letter);
    static float capHeight(Label::Font font);
};

// A label's letters, each with its pen position in pixels from the object, y up.
struct TextLayout {
    struct Letter {
        char32_t code;
        Vec2 pen;
        bool coloured;
        Color color;
    };
    static const TextLayout& of(const Label& label);

    std::vector<Letter> letters;
    float size = 0;  // after shrinking
    Vec2 extent;
    Label madeFor;
};

}  // namespace engine
