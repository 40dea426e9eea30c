#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The first steps of a lobbed object; its mover adds the gravity.
struct Arc {
    float spdx, spdy, selama;
};

// What can be aimed at: the searches that skills, allies, weapons and enemies share. Lists come in
// scan order, buildings before people, and nothing beyond the fog is ever a target.
class Targets : public Room {
public:
    List<Obj> mintatargetfireball(std::string_view tipeku) const;  // buildings on the screen
    List<Obj> mintatargeticeshard(std::string_view tipeku) const;  // and people
    // People inside the bounds: right, left, top, bottom. All 0: the screen.
    List<Obj> mintatargetsucky(std::string_view tipe, float bataskanan = 0, float bataskiri = 0, float batasatas = 0,
                               float batasbawah = 0) const;
    List<Obj> mintatargetzap(Vec3 ambilpos2, float range) const;  // whatever touches the square
    Obj caritargetsekitar(bool serang, float soldierrange, Vec3 posmader, bool onlybuilding, bool randomla,
                          std::string_view tipeku) const;
    Object& mintaclosestthreat(const Object& objme) const;  // the vorl or one of its allies
    // Grabs the leftmost person who is not so far ahead; a "kidnapufo" anybody.
    void snappergosteal(Object& objmader, std::string_view tipe, float range);

    static Object& cektargetrealbody(Object& obje);
    static bool cekthishumancanbehooked(const Object& obje);
    static Vec3 placeOf(Object& obje);         // where it is seen, and hit
    static Vec3 mintarandompos(Object& obje);  // somewhere well inside its body
    static Arc itungarcmovement(Vec3 posawal, Vec3 postarget);

    // Whether a destructible of this kind stops projectiles; aimed ones are also stopped by small flyers.
    static bool stopsShots(std::string_view tipe, bool aimed);
};

}  // namespace battle
