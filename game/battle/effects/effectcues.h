// What the files of Effects share.
#pragma once

#include "game/battle/effects/effect.h"
#include "game/battle/shots/hitcolliderscript.h"

// A row of the effects table, under its own name.
#define EFFECT_ROW(name) \
    static const Effect name { #name }

// A member of Effects that does nothing but play the row of its name at a point.
#define PLAIN_EFFECT(name)                               \
    static const Effect row_##name{#name};               \
    void Effects::name(Vec3 at) { row_##name.play(at); } \
    static_assert(true)

namespace battle {

// Width and height of an object's own picture in units, unscaled. It stands on the object's place.
inline Vec2 spriteBox(const Object& object) { return object.hasSprite() ? object.sprite().size * 0.01f : Vec2{}; }

inline EffectCue dealing(float damage) {
    return {.each = [damage](Object& copy) { copy.get<hitcolliderscript>().damage = damage; }};
}

inline EffectCue turnedTo(float degrees) {
    return {.each = [degrees](Object& copy) { copy.setRotation(degrees); }};
}

}  // namespace battle
