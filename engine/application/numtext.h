#pragma once

#include <string>

namespace engine {

std::string numText(double number);  // up to seven digits, no trailing zeros, "." in every locale
std::string numText(int number);

// The next whole number at or above; what single precision puts a hair above one stays there.
int ceilwhole(double number);

}  // namespace engine
