#pragma once

#include "engine/engine.h"

namespace frontend {

// Waits for a key, or in gamepad mode for something of the pad, and binds it to one action. Escape leaves it.
class KeyPrompt : public Room {
public:
    FIELD(int, editkeyboardindex, -1);  // the entry being bound; -1 while the prompt is closed

    void editkeyboardfor(int ke);
    void capture();

private:
    void registerbutton(Key key);
    void donepressedkey(const std::string& yetu);
    void donepresscustomkeyboard();

    NEEDED_PART(mcpresskey);
    NEEDED_PART(txtpresskey);
    Key isocodesave;            // the last one that was let go; it counts once all are up
    bool desktopsKeys = false;  // those that are down have changed windows, such as Alt and Tab
};

}  // namespace frontend
