#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// What the vorl picks up, and what every vorl gains by it. The vorl's own touch does the collecting.
class Drops : public Room {
public:
    FIELD(List<Obj>, meatlist);

    void createwatervapor(Object& obje, int jume, const std::string& tipee, int heale);
    void createwatervaporsolo(const std::string& tipee, Vec3 posfinal, int heale);
    void createmeathere(Vec3 pos);
    void createwaterdrop(Vec3 pos, const std::string& tipe);
    void createpotiondropbubble(Vec3 pos);
    void createinfopotion(int ke, int heale, Vec3 pos);

    void healvorlhp();  // meat
};

}  // namespace battle
