#pragma once

#include "engine/engine.h"

namespace battle {

// The shots of Azurath's allies, which it cannot summon yet.
struct Azurath {
    static void icecshardshoot(Object& /*mcgun*/, int /*damage*/, const std::string& /*tipe*/, bool /*byAlly*/) {}
    static void cekningenattack() {}
};

}  // namespace battle
