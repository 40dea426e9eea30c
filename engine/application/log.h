#pragma once

#include <string_view>

namespace engine {

void warn(std::string_view line);   // something went wrong: to the error stream
void trace(std::string_view line);  // shown only while VORL_TRACE is set in the environment

}  // namespace engine
