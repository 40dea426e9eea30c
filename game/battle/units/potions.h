#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Releases the power-up coin, and pours out the kinds of it that make things. Coins opens the coin.
class Potions : public Room {
public:
    Obj labbuildingpos;  // what released the last coin

    void createcoin(Object& obje);
    void createhealpowerup(int tipe);
    void createsinglepotion(int ke, int jumlahe, Object& mcgun);
    void createkestro();
    void createhadoken();
    void createfiregroundpowerup(int coin);
    void govorlgottagofast();

private:
    bool sourceRemains() const;
    Vec3 source() const;
    void pour(int count, const std::string& tipee, int heale);
    Vec3 sourcePlace;  // where it stood then
};

}  // namespace battle
