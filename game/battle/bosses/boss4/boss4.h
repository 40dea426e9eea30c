#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class buildingscript;

// The mind of Chief Rumble's beast: a table from `boss1beha` to what it does in each step. Its clips move it on
// from the states that have no row. Gems and bolts stand in boss4attacks.cpp, its puzzle in symbolpuzzle.cpp.
class Boss4 : public Component {
public:
    enum Move { slash, gems, smallLightning, bigLightning, summon, symbols };

    NEEDED_PART(mcletitbe);
    PARTS(mcfunnellist);  // where the gems start, and where the bolts do
    FIELD(int, boss1lastorder, slash);
    FIELD(int, boss1counter, 0);  // decisions left before it must slash

    void create(Object& road);
    void roar();
    void activateboss4();
    void boss4goidle();
    void begin(Move move);
    void die();

    // Events of its clips.
    void boss4prepslashdone();
    void boss4launchgem();
    void boss4preplightingdone();
    void boss4lightingsmall();
    void boss4lightingbig();

private:
    void boss4timer();
    void decideboss4activity();
    void idle();
    void runAtVorl();
    void finishSlash();
    void turnHome();
    void walkHome();
    void recover();
    void keepStriking();
    void planSummons();
    void summonNext();
    void settle();
    void keepVorlInFront();
    void throwGems();
    void launchboss4lighting(Vec3 pos, bool big);

    void become(const char* behaviour, int look, float seconds = 0);
    bool is(std::string_view behaviour) const;
    bool below(int percent) const;
    buildingscript& body() const;

    float boss1time = 0;
    List<int> boss1spawnlist;
};

}  // namespace battle
