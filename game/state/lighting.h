#pragma once

#include "engine/engine.h"

namespace state {

// The hooks for the partner edition's lit keyboards and mice. No lighting service is connected,
// so an effect gets as far as the names of its files.
struct Lighting {
    static void playlumvik(std::string_view tipe, bool loop = false);
    static void stoplumvik() {}
};

}  // namespace state
