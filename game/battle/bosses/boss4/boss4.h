#pragma once

#include "game/battle/bosses/bossmind.h"

namespace battle {

// The mind of Chief Rumble's beast. Gems and bolts stand in boss4attacks.cpp, its puzzle in symbolpuzzle.cpp.
class Boss4 : public BossMind<Boss4> {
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
    void runAtVorl();
    void turnHome();
    void walkHome();
    void keepStriking();
    void planSummons();
    void summonNext();
    void settle();
    void keepVorlInFront();
    void throwGems();
    void launchboss4lighting(Vec3 pos, bool big);

    List<int> boss1spawnlist;
};

}  // namespace battle
