#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The archmage's cards: each shows its symbol for a moment, and must be turned to it again.
// A star falls on whoever has lost.
class CardPuzzle : public Component {
public:
    enum Phase { none = -1, dealing, dealt, showing, shown, hiding, asking };
    static constexpr int symbols = 9, back = 9;

    PARTS(mcboss3card);
    FIELD(int, boss3cardindexphase, none);
    FIELD(int, boss3cardindexmax, 0);
    List<int> boss3answer;  // of each card that is dealt

    void goboss3ultimate();
    void goboss3cardgame();
    void reveal();
    void changecard(Object& obj);
    void boss3puzzledone();  // the time is up
    void clearCards();
    void createboss3star(Vec3 pos);
    void boss3punishnow(Vec3 pos);

private:
    void turnNext(int look, int symbol, float secondsAfterTheLast);
    void ask();
    void stopAsking();
    bool solved() const;

    float boss3cardindextime = 0;
    int boss3cardindexno = 0;
};

}  // namespace battle
