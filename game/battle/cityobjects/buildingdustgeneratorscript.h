#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The dust of a collapse, row by row from the roof down. It starts by itself once its corners are set.
class buildingdustgeneratorscript : public Component {
public:
    NEEDED_PART(mckiri);                 // left end of the present row
    NEEDED_PART(mckanan);                // right end
    NEEDED_PART(mcatas);                 // top
    float sebanyakx = 0, sebanyaky = 0;  // puffs a row, rows

    void generatesparks();

private:
    void start() override;
    void generatedust();
    Vec3 pointOnRow() const;
    int index = 0;
};

}  // namespace battle
