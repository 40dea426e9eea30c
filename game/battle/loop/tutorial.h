#pragma once

#include "game/battle/ingamescript.h"
#include "game/state/flight.h"

namespace battle {

// The script of the tutorial stage: what the vorl's deeds set off, and what follows each scene.
class Tutorial : public Room {
public:
    FIELD(int, prisonbardestroyed, -1);  // 0 the bars stand, 1 broken, 2 the fog has moved on
    FIELD(int, flewtotimeportal, -1);    // 0 flying, 1 arrived, 2 ended
    state::Flight flewtotimeportalspd;

    void openStage();  // in place of the start of play
    Object& showCellScreen();
    void sceneEnded(int story, bool automatic);
    void godestroyallprisonbar();
    void activateturretfirst();
    void activatebitbotfirst();
    void vorleattext();
    void vorlgotimeportal();
    void govorlflewtotimeportal();
    void createelectricsparks(Vec3 pos);
    static List<Obj> standingBars();

private:
    void storytimer(const std::string& code, float seconds);
    void queueScene(const std::string& code);
    bool mayOpen(const std::string& code) const;
    void run(const std::string& code);
    void switchOffNextBar();
    void say(const std::string& remark);
    void playScene(int story, bool automatic);
    bool enteringfacilitybool = false, enteringroboticbool = false, atPortal = false;
    List<std::string> waitingScenes;  // in the order in which they were set off
};

}  // namespace battle
