#pragma once

#include "engine/engine.h"

namespace state {

// The 53 secrets: their goals, their prizes and their achievements. Pop-ups are each scene's own.
struct Secrets {
    List<int> secretgoalreq;
    List<List<int>> secretprizetipe;  // [0][secret]: the interface text that names its sticker, or 0
    List<std::string> achievements;
    List<int> stickers;  // the secrets that earn one

    bool addsecret(int ke, int jum) const;  // true when this very call completes it; does not save
    bool complete(int ke) const;

    // Diagnostics of a sign-in.
    static void ProcessAuthentication(bool success);
    static void ProcessLoadedAchievements(const std::vector<std::string>& loaded);

    void load();
};

}  // namespace state
