/*
 * Reads what the baker needs from an SVG text by plain string search in its root tag, without an
 * XML parser. The size comes from width and height or, failing these, from the viewBox. A root
 * without a usable size is complained about and gets 64 by 64, with the pivot left at its default.
 */
#include "tools/baker/drawing.h"

#include "tools/baker/palette.h"
#include "tools/baker/workshop.h"

#include <cctype>
#include <sstream>

namespace baker {
namespace {

// The name must follow white space, so that "width" is not found inside "stroke-width". An
// attribute that is absent gives an empty string.
std::string attribute(std::string_view tag, const std::string& name) {
    for (size_t at = tag.find(name + "="); at != std::string_view::npos; at = tag.find(name + "=", at + 1)) {
        const size_t quote = at + name.size() + 1;
        if (at == 0 || !std::isspace(static_cast<unsigned char>(tag[at - 1])) || quote >= tag.size()) continue;
        return std::string(tag.substr(quote + 1, tag.find(tag[quote], quote + 1) - quote - 1));
    }
    return {};
}

std::vector<double> numbersIn(std::string text) {
    std::ranges::replace(text, ',', ' ');
    std::istringstream in(text);
    std::vector<double> numbers;
    for (double number; in >> number;) numbers.push_back(number);
    return numbers;
}

}  // namespace

Drawing::Drawing(std::string text, Place where)
    : svg(std::move(text)), hash(hashOf(svg)), place(where), colours(Palette::coloursIn(svg)) {
    const size_t start = std::min(svg.find("<svg"), svg.size());
    const std::string root = svg.substr(start, svg.find('>', start) - start);
    const auto width = numbersIn(attribute(root, "width")), height = numbersIn(attribute(root, "height"));
    std::vector<double> view = numbersIn(attribute(root, "viewBox"));
    if (!width.empty() && !height.empty()) size = {width[0], height[0]};
    else if (view.size() == 4) size = {view[2], view[3]};
    if (view.size() != 4) view = {0, 0, size.x, size.y};
    if (size.x <= 0 || size.y <= 0 || view[2] <= 0 || view[3] <= 0) {
        complain(place, "a broken drawing: no <svg> with a width and a height");
        size = {64, 64};
        return;
    }

    const std::string written = attribute(root, "data-pivot");
    const std::vector<double> point = numbersIn(written);
    // An SVG counts y downwards but the pivot counts it upwards, hence the 1 minus. In a viewBox
    // of "0 0 200 100" the point "50 75" becomes 0.25, 0.25.
    if (written == "center") pivot = {0.5, 0.5};
    else if (point.size() == 2) pivot = {(point[0] - view[0]) / view[2], 1 - (point[1] - view[1]) / view[3]};
    else if (!written.empty()) complain(place, "data-pivot is \"X Y\" or \"center\"");
}

}  // namespace baker
