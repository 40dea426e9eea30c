#pragma once

#include "engine/engine.h"

namespace ui {

// Names the parts of a panel, row or popup for the scene's code, and receives the events of its clips.
// What an event does is a RELAY(parentscript, name) in the file that owns the behaviour.
class parentscript : public Component {
public:
    PART(mc1);
    PART(mc2);
    PART(mc3);
    PART(mc4);
    PART(mc5);
    PART(mc6);
    PART(mcbody);
    PART(txt1);
    PART(txt2);
    PART(txt3);
    PART(txt4);
    PART(txt5);
    PART(txt6);
    PART(txtname);
    PART(txtcost);
    PART(txtdesc);
    PARTS(txtcredits);
    PARTS(mcspawnpointlist);
    PART(mcspawnpoint1);
    PART(mcspawnpoint2);
    PART(mcspawnpoint3);
    FIELD(int, ke, 0);  // what the object stands for: a vorl, a row, a slot
    // Of shields, which enemy shots wear down or feed.
    float vetterisshieldhp = 0, overloadhealed = 0, overloadhealedper = 0;
    std::string scenetujuan;  // where a transition leads

    void goslidedown();  // makes room for a newer popup

private:
    void awake() override;
};

// Calls an operation of the component on the scene's "MADER"; false when it offers none of that name.
bool tellScene(std::string_view operation, const Call& call = {});

}  // namespace ui
