#pragma once

#include "game/battle/bosses/bossmind.h"

namespace battle {

class BossParts;

// The mind of Dr. Fizzwick's ship. It is a part of the camera, so that to hold is to do nothing. Its guns stand in
// guns.cpp, its beams in beams.cpp.
class Boss5 : public BossMind<Boss5> {
public:
    enum Move { guns, sortie, summon, laser, blast, moveCount };
    enum Exhaust { cork, collar };
    using UsedMarks = std::array<int, 5>;  // a part's own: those at which a hit on it has armed the ultimate

    PARTS(mcshipcover);
    PARTS(mcboss5mark);
    PARTS(mcexthaust);
    PARTS(mcweakpointanimation);
    NEEDED_PART(mcexhaustmarker);
    NEEDED_PART(mcomegalazermader);
    NEEDED_PART(mcomegalazerball);
    NEEDED_PART(mcomegalazerballball);
    NEEDED_PART(mcomegalazerbar);
    NEEDED_PART(mcshiplazermader);
    NEEDED_PART(mcemitter);
    NEEDED_PART(mcshipdoors);
    FIELD(int, boss1lastorder, guns);

    void create();
    void activateboss5();
    void decideboss5activity();
    void begin(Move move);
    void boss5goforward();
    void die();
    float keepsVorlAway() const;  // by so much; 0 while it is not at the vorl's height

    // guns.cpp
    void readyshipweapon(int ke);
    void partStruck(buildingscript& part, int damage);
    void partFell(const buildingscript& part);
    void partsClosed();

private:
    void boss5timer();
    void enterFromTheRight(const char* behaviour, bool mirrored);
    void enterOverhead(const char* behaviour);
    void closeIn();
    void flyOn();
    void comeToSummon();
    void planSummons();
    void summonNext();
    void waitBeforeGoing();
    void flyOff();
    void waitInFront();
    void sink();
    void boss5goinvulnerable();
    void unlistParts();

    // guns.cpp
    void openGuns();
    void nyalaingunturretini(int i);

    // beams.cpp
    void beginCharge();
    void nyalainexhaust();
    void charge();
    void beginBlast();
    void keepBlasting();
    bool blasting() const;
    void doneomegalazer();
    void createpowerupsmoke();
    void createlazersmoke();
    void comeToSweep();
    void followVorl();
    void decideboss5lazermovement();
    void turnAtTheEdges();
    void sweep();

    int byHealth(int healthy, int hurt, int desperate) const;
    static float rideStep();
    BossParts& parts() const;

    int boss1counter = 0;  // sweeps left
    List<int> boss1spawnlist;
    float bossshipspawnper = 0, bossshipspawnpertemp = 0;
    float boss5lazerpulsetime = 0, boss5lazersmoketime = 0, soundpowerupsmoke = 0;
};

}  // namespace battle
