#pragma once

#include "game/battle/ingamescript.h"

#include <map>

namespace battle {

class armamentscript;

// Turns what the vorl has equipped into companions, and tells them what happens to the vorl.
class Loadout : public Component {
public:
    FIELD(List<Obj>, armamentlist);  // in the order of the slots

    void loadarmament();  // with the vorl: the companions, and what the passive ones add to its stats
    void applyBonuses();  // after the stickers, which have a share in them

    void cekpetbeforeskill();  // before a pose: whoever is being reeled in is swallowed at once
    void blinkallarmamenttopallet();
    void vorlDied();
    void turnoffmagneticorb();
    void updateLoop(Object& loop);  // it plays while any companion needs it
    void soundAttack(int sound);

private:
    void createarmament(int tipe, int ke);
    void placethisarmament(int tipe, Object& objtaker);
    void rankCompanions();
    List<armamentscript*> companions() const;

    std::array<int, 3> armamentplacement{};  // the next free point of turret, back and belly
    std::map<int, long> quietUntil;          // a frame for each sound
};

void gokidnapufohunt(Object& saucer, Object& human);

}  // namespace battle
