#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The weather of the wounded king: swords that strike at random, and ever more wisps of cloud that rush upwards.
class CloudSwords : public Component {
public:
    NEEDED_PART(mccloudparticlemader);
    FIELD(bool, cloudswordactivated, false);

    void activatecloudsword() { cloudswordactivated = true; }
    void step();
    void activatecloudparticle(float hp);  // his share of health
    static void resetcloudparticlepos(Object& obj);

private:
    void start() override;
    static void createcloudsword();

    float cloudswordtime = 0;
    List<Obj> mccloudparticlemaderbig, mccloudparticlemadersmall;
};

}  // namespace battle
