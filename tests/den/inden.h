#pragma once

#include "tests/ui/menus.h"

namespace tests {

// For the tests of the den: a save is prepared on the title, then the den is entered.
struct InDen : Menus {
    void enter(const std::string& prepare) {
        player.play("scene \"main menu\"\n" + prepare + "\nscene upgrade\nrun 1");
    }
    void visit(const std::string& button, const std::string& prepare) {
        enter(prepare);
        player.play("click " + button + "\nrun 1.5");
    }
    void press(const std::string& button) { player.play("click " + button + "\nrun 0.3"); }

    // Lines that choose a vorl and set some of its saved fields.
    static std::string as(int vorl, const List<std::pair<std::string, int>>& fields) {
        std::string lines = "set vorlused " + numText(vorl);
        for (const auto& [field, value] : fields)
            lines += "\nset " + field + "[" + numText(vorl) + "] " + std::to_string(value);
        return lines;
    }
    static int count(const std::string& name) {
        int found = 0;
        for (const Object* root : World::roots()) found += countIn(*root, name);
        return found;
    }

private:
    static int countIn(const Object& object, const std::string& name) {
        if (!object.active()) return 0;
        int found = object.name() == name;
        for (const Object* part : object.inside()) found += countIn(*part, name);
        return found;
    }
};

}  // namespace tests
