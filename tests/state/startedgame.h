#pragma once

#include <gtest/gtest.h>

#include "engine/services/localservices.h"
#include "engine/storage/files.h"
#include "game/state/migration.h"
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
        Files::readError = {};
        LocalServices::conduct = {};
    }

    void restart() {
        player.restart();
        player.step();
    }

    // Gives the saved numbers other values than a new game's, and such as a load lets through.
    void changeEverything() {
        int next = 100;
        for (const SavedField& field : savedFields())
            field.visit([&](auto& value) { change(value, field, next); }, Save::live);
        for (List<List<int>>& slots : progress.vorlquestnumba)
            for (List<int>& slot : slots) slot = {9, ++next % 1000, next % 2, next % 1000 + 1};
        for (List<std::string>& row : settings.vorlcontrollermapping)
            for (std::string& key : row) key = ++next % 3 ? Key::all()[next % Key::all().size()].name() : "";
        progress.vorlsavedtime = {7, 3, 2026, 9, 5};
        Migration::mend(Save::live);  // for the numbers that belong together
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
    static void change(auto& value, const SavedField& field, int& next) {
        forEachNumber(value, [&]<class T>(T& number, int first, int second) {
            const int lowest = field.range.lowest.at(first, second);
            const int choices = field.range.highest.at(first, second) - std::max(-1, lowest) + 1;
            const auto another = [&] { return static_cast<T>(std::max(-1, lowest) + ++next % choices); };
            const T before = number;
            number = another();
            if (number == before) number = another();
        });
    }
};

}  // namespace state
