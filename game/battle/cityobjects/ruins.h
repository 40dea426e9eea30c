#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// What is left of fallen things: the wreck pictures, and the turn of the piece that flies straight up.
class Ruins : public Room {
public:
    FIELD(float, rumbleshowofftime, 0);  // seconds; the tick counts it down
    FIELD(int, secretchance, 40);        // percent of the secret street objects that show their secret
    FIELD(int, bigdebrisdamage, 70);
    FIELD(int, smalldebrisdamage, 20);

    void randomrumbleshowofftime();
    void breakUp(Object& building);                  // into its walls and roof, unless a void has torn it
    void collapse(Object& building);                 // its picture becomes a ruin, in a cloud of dust
    void scatter(Object& wreck, bool launchRubble);  // its children fly, lie or vanish

private:
    void leaveLying(Object& piece);
    void launch(Object& piece);
};

}  // namespace battle
