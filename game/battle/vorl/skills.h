#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The five skill slots, what they cost, and rage. What a skill does is the business of the vorl's Moves.
class Skills : public Room {
public:
    FIELD(float, vorlrage, 0);
    FIELD(float, vorlragetemp, 0);  // the maximum
    PARTS(btnskilllist);
    int skillmaxselection = 0;
    Routine lightingHeld;  // runs while the lighting device keeps a skill's effect

    void loadskill();
    bool boletekenskill() const;
    void preuseskill(int ke);
    void tambahivorlrage(float yaitu);  // every change of rage; below 0 spends
    void cekvorlskillragereq();
    void waitlumvik(const std::string& yetu, bool loop);
    void activatecircle(int slot);  // the slot's button shows how long its skill still runs
    bool slotShown(int slot) const;

    int cost(int slot) const;
    float cooldown(int slot) const;
    int picture(int slot) const;          // the state of a `skillpicture` that shows the vorl's skill
    float skillDamage(float base) const;  // with the double-damage coin and the skill bonus

private:
    void useskill(int ke);
};

}  // namespace battle
