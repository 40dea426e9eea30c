#pragma once

#include <gtest/gtest.h>

#include "engine/services/localservices.h"
#include "engine/storage/files.h"
#include "game/state/savedfields.h"
#include "game/state/splashscript.h"
#include "tests/support/player.h"

namespace state {

// A game just after its start-up, at 09:05 on 7 March 2026, with nothing saved yet.
class StartedGame : public testing::Test {
protected:
    StartedGame() {
        Clock::fix(Date{2026, 3, 7, 9, 5});
        player.begin();
        player.step();
    }
    ~StartedGame() override {
        Files::diskAllows = {};
        LocalServices::conduct = {};
    }

    void restart() {
        player.restart();
        player.step();
    }

    // Gives every saved number another value than a new game's, and valid ones where that matters.
    void changeEverything() {
        int next = 100;
        for (const SavedField& field : savedFields())
            field.visit([&](auto& value) { number(value, next); }, Save::live);
        settings.vorllanguageselected = 3;
        progress.vorlsavedtime = {7, 3, 2026, 9, 5};
    }

    // The names of the fields in which the live state is not that save.
    static std::string differencesFrom(const Save& save) {
        std::string names;
        for (const SavedField& field : savedFields())
            field.visit([&](const auto& a, const auto& b) { names += a == b ? "" : std::string(field.name) + " "; },
                        save, Save::live);
        return names;
    }

    tests::Player player;
    Progress& progress = splashscript::progress;
    Settings& settings = splashscript::settings;

private:
    template <class T>
    static void number(T& value, int& next) {
        if constexpr (isList<T>) {
            for (auto& entry : value) number(entry, next);
        } else if constexpr (std::is_arithmetic_v<T>) {
            value = static_cast<T>(++next);
        } else {
            value = ++next % 3 ? "Key" + numText(next) : "";
        }
    }
};

}  // namespace state
