#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The battle's effects under their caps, its music, and the volume of its loops.
// A loop is started and stopped by whoever needs it: soundbgmsiren->sound().play().
class Sounds : public Room {
public:
    NEEDED_PART(soundbgm);
    NEEDED_PART(mcloops);  // holds all of the following
    NEEDED_PART(soundbgmcell);
    NEEDED_PART(soundbgmstreet);
    NEEDED_PART(soundbgmbossdrill);
    NEEDED_PART(soundbgmpushback);
    NEEDED_PART(soundbgmhydrant);
    NEEDED_PART(soundbgmblizzardwind);
    NEEDED_PART(soundbgmrain);
    NEEDED_PART(soundbgmhydropump);
    NEEDED_PART(soundbgmsiren);
    NEEDED_PART(soundbgmwarningboss);
    NEEDED_PART(soundbgmtopcannonlazer);
    NEEDED_PART(soundbgmcannonlazer);
    NEEDED_PART(soundbgmorbicularlazer);
    NEEDED_PART(soundbgmweaponreload);
    NEEDED_PART(soundbgmflamethrower);
    NEEDED_PART(soundbgmnebularspacejaw);
    NEEDED_PART(soundbgmnebularonheal);
    NEEDED_PART(soundbgmparacoxodonattack);
    NEEDED_PART(soundbgmboss3powered);
    NEEDED_PART(soundbgmpetteslacoil);
    NEEDED_PART(soundbgmburnufo);
    NEEDED_PART(soundbgmsuckufo);
    NEEDED_PART(soundbgmbossship);
    FIELD(float, bgmsilencetime, -1);  // seconds until the next track

    void channelthisaudio(int ke);
    void playbgm();
    void humUntilMusic();
    void updatevol();
    void setallsecondarybgmvol();
    void watchMusic();   // each frame: notices the end of a track and of the battle
    void silenceStep();  // each tick: counts the silence down

private:
    void letLoopsDieAway();
    float loopShare = 1;  // of their volume
};

}  // namespace battle
