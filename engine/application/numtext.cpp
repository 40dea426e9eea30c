#include "engine/application/numtext.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

std::string numText(double number) {
    if (number == 0 || !std::isfinite(number)) return "0";
    const int wholeDigits = static_cast<int>(std::floor(std::log10(std::abs(number)))) + 1;
    char digits[340];
    char* end = std::to_chars(digits, digits + sizeof digits, number, std::chars_format::fixed,
                              std::clamp(7 - wholeDigits, 0, 12))
                    .ptr;
    std::string text(digits, end);
    if (text.find('.') == std::string::npos) return text;
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text;
}

std::string numText(int number) { return std::to_string(number); }

int ceilwhole(double number) {
    return std::isnan(number) ? 0
                              : static_cast<int>(std::clamp(std::ceil(number - 0.0001), -2147483648.0, 2147483647.0));
}

}  // namespace engine
