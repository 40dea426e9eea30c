#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The vorl's body: where each of its parts is, its face, its walk and what it touches.
// Attacks and skills use the parts; their rules are in their own rooms.
class vorlscript : public Component {
public:
    std::string vorlfacebehaviour = "idle";  // "chomp", "breath open", "breath fire"
    float vorlfacecd = 0;
    Routine facewait;
    Obj objtriggered;  // the building that blocks the body

    // Every vorl.
    NEEDED_PART(mcparent);
    NEEDED_PART(mcbody);
    NEEDED_PART(mchead);
    NEEDED_PART(mcfoot);
    NEEDED_PART(mcmouthpoint);
    NEEDED_PART(mcclawpoint);
    NEEDED_PART(mcclickablepos);
    NEEDED_PART(mcshield);
    NEEDED_PART(mcmagneticshield);
    NEEDED_PART(mcbaloon);
    NEEDED_PART(txtbaloon);
    Obj mcbodyblocker;
    PART(mchorn);
    PART(mchornlazerpoint);
    PART(mchand);
    PART(mchand2);
    PART(mchandsmull);
    PART(mchandsmullsmull);
    PART(mcfoot2);
    PART(mcjaw);
    PART(mcclawpoint2);
    PART(mclazerpoint);
    PART(mcgunpoint);
    PART(mchealpoint);
    PART(mcarmor);
    PART(mcarmorback);
    PART(mcspikemader);
    PART(mclazerbar);  // a gauge, and its frame
    PART(mclazerbarmader);
    PART(mcauraburn);
    PARTS(mcpetlocback);
    PARTS(mcpetlocbelly);
    PARTS(mcpetlocturret);
    PART(mcsummonslotpoint);
    List<Obj> mcsummonslotlist;

    // Ragezilla.
    PART(mcrageshield);
    PART(fxcharge);
    PART(fxpowerupbeam);
    PART(fxpowerupbeamfull);

    // Azurath.
    PARTS(iceshardpos);
    PARTS(iceshieldpos);
    PART(mchydropump);
    PART(mchydropumpline2);
    PART(mchydropumpmouth);
    PART(mchydropumplinearc);

    // Doomterra.
    PARTS(mcflowerlist);
    PARTS(mcelflist);
    PART(mcboilinguppoint);
    PART(txtarrowcount);

    // Nullisar.
    PART(mctonguemader);
    PART(mctongueline);
    PART(mctonguehead);
    PART(mctonguepos1);
    PART(mctonguepos2);
    PART(mceggmader);
    PART(mcspines);
    PARTS(mcnullisarspinetarget);
    List<Obj> humanhookedlist;

    // Nebular.
    PART(fxnebularheal);
    PART(fxdarkvacuum);
    PART(mcvacuumpoint1);
    PART(mcvacuumpoint2);
    PART(fxicerock);
    PART(fxexothermic);
    PART(mcholeinspacearmor);
    PART(mcspacejawarmor);
    PART(mcrockmadermader);
    PART(mcnebueyes);
    PARTS(mcnebumouth);

    // Ezer.
    PART(mcezeratkpointmader);
    PART(mcface1);
    PART(mcface2);
    PART(mcfacefx1);
    PART(mcfacefx2);
    PART(mcfaceskill);
    PART(mcstar);
    PARTS(ezeratkpoint);
    PARTS(mcobeliskloc);

    void blockBy(Object& building);
    bool isBlockedBy(const Object& building) const;  // also in the frame of its destruction
    void determinefacebehavior();
    void gochomp2();
    void gobreathopen();
    void gobreathfire();
    void goidle();
    void gowalk();

private:
    void awake() override;
    void start() override;
    void update() override;
    void entered(Object& other) override;
    void left(Object& other) override;
    bool collect(Object& pickup);
    void changeIdleFace();

    uint64_t blockerBirth = 0;
};

inline vorlscript& theVorl() { return battle->mcvorl->get<vorlscript>(); }

}  // namespace battle
