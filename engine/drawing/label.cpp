#include "engine/drawing/label.h"

#include "engine/content/data.h"
#include "engine/drawing/fonts.h"

namespace engine {
namespace {

constexpr float lineHeight = 1.18f, smallestSize = 7;
constexpr std::string_view openMark = "<color=", closeMark = "</color>";
using Letter = TextLayout::Letter;

bool continues(char byte) { return (byte & 0xc0) == 0x80; }

char32_t takeLetter(std::string_view text, size_t& at) {
    const unsigned char first = text[at++];
    char32_t code = first < 0x80 ? first : first < 0xe0 ? first & 0x1f : first < 0xf0 ? first & 0x0f : first & 0x07;
    while (at < text.size() && continues(text[at])) code = code << 6 | (text[at++] & 0x3f);
    return code;
}

bool isClosed(std::string_view rest) {
    int depth = 1;
    for (size_t at = rest.find('<'); at != std::string_view::npos; at = rest.find('<', at + 1)) {
        if (rest.substr(at).starts_with(openMark)) ++depth;
        else if (rest.substr(at).starts_with(closeMark) && --depth == 0) return true;
    }
    return false;
}

std::vector<Letter> readLetters(std::string_view text) {
    std::vector<Letter> letters;
    std::vector<Color> colors;
    for (size_t at = 0; at < text.size();) {
        const std::string_view rest = text.substr(at);
        if (rest.starts_with(closeMark) && !colors.empty()) {
            colors.pop_back();
            at += closeMark.size();
            continue;
        }
        const size_t end = rest.starts_with(openMark) ? rest.find('>') : std::string_view::npos;
        if (Color color; end != std::string_view::npos &&
                         parseColor(rest.substr(openMark.size(), end - openMark.size()), color) &&
                         isClosed(rest.substr(end))) {
            colors.push_back(color);
            at += end + 1;
            continue;
        }
        const char32_t code = takeLetter(text, at);
        if (code != '\r') letters.push_back({code, {}, !colors.empty(), colors.empty() ? Color::white : colors.back()});
    }
    return letters;
}

struct Line {
    size_t from, to;
    float width;  // in font sizes
};

// Of "20 rocks", and of "20 de oro".
bool countsNext(const std::vector<Letter>& letters, size_t at) {
    const auto before = [&](size_t steps) { return at < steps ? U' ' : letters[at - steps].code; };
    const bool of = before(3) == ' ' && before(2) == 'd' && before(1) == 'e';
    const char32_t last = before(of ? 4 : 1);
    return last >= '0' && last <= '9';
}

// No line begins with the sign of "20 %" or "Bravo !", or with what a figure counts.
bool endsWord(const std::vector<Letter>& letters, size_t at) {
    constexpr std::u32string_view signs = U"%!?:;";
    return letters[at].code == ' ' && !countsNext(letters, at) &&
           (at + 1 == letters.size() || signs.find(letters[at + 1].code) == signs.npos);
}

// A word that is wider than the box stays whole.
std::vector<Line> breakLines(const std::vector<Letter>& letters, const std::vector<float>& advances, float mostWidth) {
    std::vector<Line> lines;
    Line line{0, 0, 0}, atSpace = line;
    float sinceSpace = 0;
    for (size_t i = 0; i < letters.size(); ++i) {
        if (letters[i].code == '\n') {
            lines.push_back({line.from, i, line.width});
            line = atSpace = {i + 1, i + 1, 0};
            continue;
        }
        line.width += advances[i];
        sinceSpace += advances[i];
        if (endsWord(letters, i)) {
            atSpace = {line.from, i, line.width - advances[i]};
            sinceSpace = 0;
        } else if (mostWidth > 0 && line.width > mostWidth && atSpace.to > line.from) {
            lines.push_back(atSpace);
            line = {atSpace.to + 1, 0, sinceSpace};
        }
    }
    lines.push_back({line.from, letters.size(), line.width});
    return lines;
}

// Of a centred text: so narrow that no single word is left over for the last line.
float evenWidth(const std::vector<Letter>& letters, const std::vector<float>& advances, float mostWidth) {
    const size_t lines = breakLines(letters, advances, mostWidth).size();
    float tooNarrow = 0, wideEnough = mostWidth;
    for (int step = 0; lines > 1 && step < 8; ++step) {
        const float middle = (tooNarrow + wideEnough) / 2;
        (breakLines(letters, advances, middle).size() > lines ? tooNarrow : wideEnough) = middle;
    }
    return wideEnough;
}

float shareBefore(Label::Align align) {
    return align == Label::Align::start ? 0 : align == Label::Align::centre ? 0.5f : 1;
}

void layOut(const Label& label, TextLayout& layout) {
    const std::vector<Letter> letters = readLetters(label.text());
    const float spacing =
        label.outline * 0.4f / std::max(1, label.size) + (label.font == Label::Font::title ? 0.02f : 0);
    std::vector<float> advances;
    for (size_t i = 0; i < letters.size(); ++i)
        advances.push_back(
            Fonts::advance(label.font, letters[i].code) + spacing +
            (i + 1 < letters.size() ? Fonts::kerning(label.font, letters[i].code, letters[i + 1].code) : 0));

    std::vector<Line> lines;
    for (layout.size = static_cast<float>(std::max(1, label.size));; layout.size *= 0.95f) {
        lines = breakLines(letters, advances, label.box.x / layout.size);
        float widest = 0;
        for (const Line& line : lines) widest = std::max(widest, line.width);
        layout.extent = Vec2{widest, (lines.size() - 1) * lineHeight + 1} * layout.size;
        const bool fits = layout.extent.y <= label.box.y && (label.box.x <= 0 || layout.extent.x <= label.box.x);
        if (label.box.y <= 0 || fits || layout.size <= smallestSize) break;
    }

    if (label.align == Label::Align::centre && label.box.x > 0)
        lines = breakLines(letters, advances, evenWidth(letters, advances, label.box.x / layout.size));

    // The capitals of a line stand in the middle of its height.
    float baseLine = layout.extent.y * shareBefore(label.valign) - (1 + Fonts::capHeight(label.font)) / 2 * layout.size;
    for (const Line& line : lines) {
        float x = (spacing / 2 - line.width * shareBefore(label.align)) * layout.size;
        for (size_t i = line.from; i < line.to; ++i) {
            layout.letters.push_back(letters[i]);
            layout.letters.back().pen = {x, baseLine};
            x += advances[i] * layout.size;
        }
        baseLine -= lineHeight * layout.size;
    }
}

bool laysOutAlike(const Label& a, const Label& b) {
    return a.text() == b.text() && a.size == b.size && a.font == b.font && a.align == b.align && a.valign == b.valign &&
           a.box == b.box && a.outline == b.outline;
}

}  // namespace

const TextLayout& TextLayout::of(const Label& label) {
    if (!label.laidOut || !laysOutAlike(label.laidOut->madeFor, label)) {
        label.laidOut.reset();
        auto layout = std::make_shared<TextLayout>();
        layout->madeFor = label;
        layOut(label, *layout);
        label.laidOut = std::move(layout);
    }
    return *label.laidOut;
}

int characterCount(std::string_view utf8) {
    return static_cast<int>(std::count_if(utf8.begin(), utf8.end(), [](char byte) { return !continues(byte); }));
}

std::string_view firstCharacters(std::string_view utf8, int count) {
    size_t end = 0;
    for (; count > 0 && end < utf8.size(); --count) takeLetter(utf8, end);
    return utf8.substr(0, end);
}

}  // namespace engine
