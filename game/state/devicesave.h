#pragma once

#include "engine/engine.h"
#include "engine/services/gameservices.h"

#include <string>

namespace state {

// The newest saved game of an account that this device knows. It stays here whatever becomes of the account's folder,
// which may be away, or as it was on an earlier day. So neither that nor the end of the program loses it.
struct DeviceSave {
    GameServices::SavedGame game;
    std::string bytes;
    std::string device;         // what this device is called among those that have played the game
    std::string player, store;  // where it was last seen
    bool atHome = false;        // that was on this device's own disk
    bool outdated = false;      // a newer one was damaged

    bool keep() const;
    // As the account's folder has copies, since that may be put back to a day before this one. What this device plays
    // from then on has another name for it, since the data folder may have been copied to a second one.
    bool becomeCopy(const std::string& name);
    // The one of the account that holds the saved game `there`, or an empty one. Throws Files::Unreadable.
    static DeviceSave of(const GameServices::SavedGame& there);
    // Whether the saved game `there` builds on this one.
    bool isIn(const GameServices::SavedGame& there) const;

private:
    bool isOfAccount(const GameServices::SavedGame& there) const;
};

}  // namespace state
