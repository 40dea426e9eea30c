#pragma once

#include "game/battle/bosses/bossmind.h"

namespace battle {

class BossParts;

// The drill train's mind. From the upper track it fires its funnels; for every other skill it rolls off the
// screen and backs in on the vorl's own track. It lies left of its origin. Its skills are in boss2skills.cpp.
class Boss2 : public BossMind<Boss2> {
public:
    enum Skill { none = -1, funnels, drill, turrets, crate, punch };
    enum Look { rolling, firing, fired = 3, dying };
    enum Arm { resting, drilling, retracting, makingRoom, cocked, punching, jammed };
    static constexpr int valves = 5, firebox = 5;  // among the weak points

    NEEDED_PART(mcletitbe);
    NEEDED_PART(mcdrillpoint);
    NEEDED_PART(mcboss2smokepoint);
    PARTS(mcfunnellist);
    Skill boss2toskill = none;
    bool boss2ontop = true;
    int weakpointmax = 0;  // valves that end this drill

    void boss2incoming();
    void activateboss2();
    void boss2forwarddecider();
    void boss2waitexplosion();
    void determinerandomweakpoint();
    void partFell(const buildingscript& part);
    void vorlDied();
    void die();

    // Events of its clips.
    void showfunnelshottarget();
    void boss2funnelshot();

private:
    void boss2timer();
    void takeTrack(bool upper);
    void puff();
    void driveIn();
    void warn();
    void speak();
    void fire();
    void rollOff();
    void rollOffToDecide();
    void backIn();
    void keepDistance();
    float excess(float least) const;  // of its place over where all of it is seen, but for that lead over the vorl
    void hurryIntoView();
    void dieInView();
    void throwPunch();
    void explode();
    void boss2decideskill();

    void prepareSkill();
    void boss2prepfunnelshot();
    void boss2prepdrill();
    void boss2prepturret();
    void boss2prepcrate();
    void boss2preppunch();
    void drillStep();
    void endDrill();
    void createboss2hitdrill(const Object& obje);
    void stowWeapons();

    BossParts& parts() const;
    float lead() const;       // of its origin over the vorl
    void ride() { ride(0); }  // keeps its place on the screen,
    void ride(float slip);    // but for so many walking steps to the left

    float boss1hugtime = 0;  // what is left of the drill
    int boss1counter = 0;    // explosions to come
    int crateper = 0;        // decisions before the crate
    float hpsblm = 1;        // its share of health at the last decision
    float cameraWas = 0, scrolled = 0;
};

}  // namespace battle
