#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The small things of a land: street objects with their props, road details, sewers, birds, the
// foreground and the pallet. Where they come in a land's making is up to Lands.
class Street : public Room {
public:
    FIELD(List<Obj>, mcforegroundholder);
    FIELD(int, chesspiecetime, 0);  // secret chess pieces destroyed
    Obj mcpallet;
    bool donesecretalligator = false;

    std::string drawStreetKind(const List<std::string>& alreadyOnLand, int land) const;
    Object& createStreetObject(const std::string& kind, Vec3 at, Object& road);
    void createstreetdetails(Object& objroad, float roadwidthe);
    void addsewer(Object& obje, float widthe);
    void addchesspiece(Object& obje, float widthe);
    void addfirepit(Object& obje, float widthe);
    void createdirectionnearhere(Object& obje, const std::string& tipe);
    void createburdnearhere(Object& obje);
    void createforeground();
    void createpallet(Object& obj);
    static bool hasDeck();  // false for the vorls that fly or run along
    void cekchesspiecetimes();
};

}  // namespace battle
