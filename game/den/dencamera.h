#pragma once

#include "game/den/upgradescript.h"

namespace den {

enum class Area { idle, skill, city, quest, mutation };

// The idle view and the glides between it and the four areas around it. What an area shows once the
// camera is there is that area's business.
class DenCamera : public DenRoom {
public:
    Area poscam = Area::idle;  // where the camera is, or is heading

    NEEDED_PART(mcbg);
    NEEDED_PART(mcbgpositionleft);
    NEEDED_PART(mcbgpositionright);

    void begin();
    void loadidle();
    void hideIdleButtons();
    void goTo(Area area);
    void goHome();
    void restAt(Area area) const;  // with the view's edge exactly on the area's

private:
    void fitToView();
    Vec2 restingPlace(Area area) const;
    void glide(Vec2 direction);
    void arrive();
    void lightLab(bool lit);

    NEEDED_PART(mctopsky);
    NEEDED_PART(mcskillarea);
    NEEDED_PART(mcmaparea);
    NEEDED_PART(mcquestarea);
    NEEDED_PART(mclabarea);
    NEEDED_PART(btnmutations);
    NEEDED_PART(btnskills);
    NEEDED_PART(btncities);
    NEEDED_PART(btnquestoption);
    NEEDED_PART(mcnewquest);
    NEEDED_PART(mcnewskills);
    NEEDED_PART(mcskysummary1);
    NEEDED_PART(mcskysummary2);
    NEEDED_PART(mcwaterlighting);
    NEEDED_PART(mcholelighting);
    NEEDED_PART(mcscreen);
    Obj mcsky;
    Routine camerawait;
};

}  // namespace den
