#pragma once

#include "engine/engine.h"

namespace ui {

// Advances secrets in a scene outside the battle, and announces those that it completes.
class SecretPopups : public Room {
public:
    void addsecret(int ke, int jum);
    void createpopupui(int ke);

    bool cardsAtTheEdge = false;  // a notice slides past them
    bool buttonsBelow = false;    // there is room for one notice, so others follow it
    bool panelBelow = false;      // likewise, and only in the right corner above it, off its heading

private:
    List<Obj> mcpopuppoilist;  // oldest first
};

}  // namespace ui
