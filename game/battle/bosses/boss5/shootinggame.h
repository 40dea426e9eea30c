#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The ship's ultimate: through a gunner's window the player shoots at the doctor's chair and at his bombs.
// What the chair takes meanwhile is all the outcome that there is.
class ShootingGame : public Component {
public:
    NEEDED_PART(mcboss5minigames);
    NEEDED_PART(mcboss5minigamesmc1);
    NEEDED_PART(mcboss5minigameglass);
    NEEDED_PART(mcboss5minigametimer);
    PARTS(mcboss5minigameheart);
    PARTS(mcboss5minigamesgun);
    PARTS(mcboss5minigamesgunpoint);   // each gun's muzzle
    PARTS(mcboss5minigamesgunpoint2);  // and a point ahead of it
    FIELD(bool, boss5minigameon, false);
    FIELD(bool, boss5minigameshootenabled, false);
    FIELD(float, boss5minigametime, 0);
    List<Obj> minigamebomblist;

    void goboss5ultimate();
    void boss5showminigameship();
    void boss5showbossship();
    void openFire();
    void countTime();
    void followPointer();
    void boss5minigameshoot();  // one step towards the next bomb
    void press(Vec3 pos);
    void minigamehitted();
    void closePanel();
    void boss5minigamedone();
    static void freeVorl();

    void boss5minigamelose();  // the boss has died behind the panel
    bool burstChair();         // whether it was the chair that died
    void callOff();            // the game goes at once, wherever it stands

private:
    void aimGuns(Vec3 pos);
    void shootminigametothis(Vec3 pos);
    void boss5minigamepredone();
    void ceaseFire();
    void takePanelAway();

    float boss5minigameshoottime = 0;
    bool vorlIsAway = false;
};

}  // namespace battle
