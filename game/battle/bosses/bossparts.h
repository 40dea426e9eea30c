#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class buildingscript;

// On a boss that is hurt through its parts: weak points, turrets, a crate. An open part stands in `buildinglist`
// and passes its hits on to the boss; a destroyed one has its picture hidden. Nothing opens once the boss is dead.
class BossParts : public Component {
public:
    static constexpr int bottomless = 99999999;  // hit points
    PARTS(mcweakpointlist);
    PARTS(mcturretlist);
    PART(mccrate);

    static buildingscript& mend(Object& part);  // its fall has stopped its clips and hidden its fittings
    static bool isDown(const Object& part);
    static void fell(buildingscript& part, bool turret);

    bool open(Object& part, const std::string& tipe, int hp);  // shown, whole and hittable, however it was left
    void nyalainweakpointboss5(int ke);                        // opens a weak point that cannot be destroyed
    void goneallweakpoint();
    void unlist();  // takes weak points and the train's turrets and crate out of `buildinglist`
    void cekallturretdone();

private:
    void enabled() override;
};

}  // namespace battle
