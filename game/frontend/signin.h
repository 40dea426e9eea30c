#pragma once

#include "engine/engine.h"

namespace frontend {

// Signs in to the game services and loads their saved game, while a message keeps the player on the title.
// Services that offer no saved game are signed in to unseen.
class SignIn : public Room {
public:
    bool atFirstArrival();  // whether the title's buttons have to wait
    void connect();
    void poll();
    void googlecloudplayokay();
    void cancelconnect();
    void abandon();  // the window closes; answers under way then change nothing

private:
    void goconnectgooglefirst();
    void startloadgooglesave();
    void say(int text, bool busy);

    long waitsUntil = 0;  // this frame

    NEEDED_PART(mcmessage);
    NEEDED_PART(txtlog);
    NEEDED_PART(fxloading);
    NEEDED_PART(btngooglecloudokay);
    NEEDED_PART(btngooglecloudcancel);
};

}  // namespace frontend
