#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Skills that act in bursts: one step a period until their count is used up. Each kind runs by itself.
class Volleys : public Room {
public:
    // A step is given the count that is left and says whether another follows, with one less.
    using Step = std::function<bool(int sebanyak)>;
    void skilltimer(float time, const std::string& tipe, int sebanyak, Step step);
    void stop(const std::string& tipe);
    void stopAll();

    FIELD(int, fireballindex, 0);  // shots launched by the present volley
    Vec3 aimOfALob() const;        // somewhere on any building; without one, the street ahead

private:
    std::map<std::string, Routine> skillwait;
};

}  // namespace battle
