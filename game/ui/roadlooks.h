#pragma once

#include "engine/engine.h"

namespace ui {

// Gives a piece of road or sky fresh random looks whenever it comes into use, so that no two are
// alike, and thins its fences and far houses by the effect quality.
class RoadLooks : public Component {
public:
    FIELD(bool, sky, false);

    void cekroadbg();  // the third city has no fences or far houses outside its town

private:
    void enabled() override;
    void placeClouds();
    List<Obj> vary(Word name, int looks);
};

}  // namespace ui
