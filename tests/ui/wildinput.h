#pragma once

#include "game/state/splashscript.h"
#include "tests/support/player.h"

#include <random>

namespace tests {

// Two minutes of random clicks, strokes, wheel and pad. Some clicks are aimed at `buttons`, so that they get around.
// `comeBack` is called when they have left the scene.
inline void wildInput(Player& player, unsigned seed, const List<std::string>& buttons,
                      const std::function<void()>& comeBack) {
    std::mt19937 dice(seed);
    const auto share = [&] { return static_cast<float>(dice() % 1000) / 1000; };
    int& padMode = state::splashscript::settings.vorlcontrollermode;
    const std::string scene = Scenes::current();
    for (int deed = 0; deed < 1500; ++deed, player.step(7)) {
        if (Application::quitting()) player.restart();
        if (Scenes::current() != scene) comeBack();
        padMode = deed / 100 % 2;
        switch (dice() % 9) {
            case 0: Input::reportAxis("Mouse ScrollWheel", share() - 0.5f); break;
            case 1: Input::reportAxis(dice() % 2 ? "Horizontal" : "Vertical", dice() % 3 - 1.f); break;
            case 2: Input::reportKey(dice() % 2 ? "Joystick1Button0" : "Joystick1Button1", dice() % 2); break;
            case 3: Input::reportKey("Mouse0", dice() % 2); break;
            case 4: Input::reportPointer({share() * Screen::width(), share() * Screen::height()}); break;
            case 5:
                for (int move = 0; move < 8; ++move, player.step())
                    Input::reportPointer({(0.45f + share() / 10) * Screen::width(), Screen::height() * 0.5f});
                break;
            default:
                List<Obj> aims;
                for (const std::string& name : buttons)
                    if (player.canClick(name))
                        for (const Obj& button : Object::findAll(name)) aims.add(button);
                if (!aims.empty()) player.clickAt(aims[dice() % aims.size()]->position());
        }
    }
    Input::forget();
    padMode = 0;
}

}  // namespace tests
