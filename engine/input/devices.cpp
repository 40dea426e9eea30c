#include "engine/input/devices.h"

#include "engine/input/input.h"

#include <algorithm>
#include <map>

namespace engine {
namespace {

constexpr float deadZone = 0.2f, rim = 0.95f;

Key keyOf(const SDL_Keysym& key) {
    static const std::map<SDL_Keycode, const char*> names{{SDLK_UP, "UpArrow"},
                                                          {SDLK_DOWN, "DownArrow"},
                                                          {SDLK_LEFT, "LeftArrow"},
                                                          {SDLK_RIGHT, "RightArrow"},
                                                          {SDLK_BACKQUOTE, "BackQuote"},
                                                          {SDLK_QUOTE, "Quote"},
                                                          {SDLK_COMMA, "Comma"},
                                                          {SDLK_MINUS, "Minus"},
                                                          {SDLK_PERIOD, "Period"},
                                                          {SDLK_SLASH, "Slash"},
                                                          {SDLK_SEMICOLON, "Semicolon"},
                                                          {SDLK_EQUALS, "Equals"},
                                                          {SDLK_LEFTBRACKET, "LeftBracket"},
                                                          {SDLK_BACKSLASH, "Backslash"},
                                                          {SDLK_RIGHTBRACKET, "RightBracket"},
                                                          {SDLK_LCTRL, "LeftControl"},
                                                          {SDLK_RCTRL, "RightControl"},
                                                          {SDLK_KP_PERIOD, "KeypadPeriod"},
                                                          {SDLK_KP_DIVIDE, "KeypadDivide"},
                                                          {SDLK_KP_MULTIPLY, "KeypadMultiply"},
                                                          {SDLK_KP_MINUS, "KeypadMinus"},
                                                          {SDLK_KP_PLUS, "KeypadPlus"}};
    // The digits go by their place: some layouts need Shift for them.
    if (key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_0)
        return "Alpha" + std::to_string((key.scancode - SDL_SCANCODE_1 + 1) % 10);
    if (const auto found = names.find(key.sym); found != names.end()) return found->second;
    std::string name = SDL_GetKeyName(key.sym);
    std::erase(name, ' ');
    return name;
}

Key mouseButton(int button) {
    const int number = button == SDL_BUTTON_RIGHT ? 1 : button == SDL_BUTTON_MIDDLE ? 2 : button - 1;
    return "Mouse" + std::to_string(number);
}

void reportPadButton(int button, bool down) {
    static const std::map<int, int> numbers{{SDL_CONTROLLER_BUTTON_A, 0},
                                            {SDL_CONTROLLER_BUTTON_B, 1},
                                            {SDL_CONTROLLER_BUTTON_X, 2},
                                            {SDL_CONTROLLER_BUTTON_Y, 3},
                                            {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, 4},
                                            {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, 5},
                                            {SDL_CONTROLLER_BUTTON_LEFTSTICK, 8},
                                            {SDL_CONTROLLER_BUTTON_RIGHTSTICK, 9},
                                            {SDL_CONTROLLER_BUTTON_START, 10},
                                            {SDL_CONTROLLER_BUTTON_BACK, 11}};
    if (button == SDL_CONTROLLER_BUTTON_DPAD_LEFT) Input::reportAxis("DPAD", down ? -1 : 0);
    else if (button == SDL_CONTROLLER_BUTTON_DPAD_RIGHT) Input::reportAxis("DPAD", down ? 1 : 0);
    else if (const auto found = numbers.find(button); found != numbers.end())
        Input::reportKey("JoystickButton" + std::to_string(found->second), down);
}

void reportPadAxis(int axis, int raw) {
    const float travel = std::clamp((std::abs(raw) / 32767.f - deadZone) / (rim - deadZone), 0.f, 1.f);
    const float value = raw < 0 ? -travel : travel;
    if (axis == SDL_CONTROLLER_AXIS_LEFTX) Input::reportAxis("Horizontal", value);
    else if (axis == SDL_CONTROLLER_AXIS_LEFTY) Input::reportAxis("Vertical", -value);
    else if (axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT) Input::reportAxis("LT", value);
    else if (axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT) Input::reportAxis("RT", value);
}

void letGoOfPad(SDL_JoystickID pad) {
    SDL_GameControllerClose(SDL_GameControllerFromInstanceID(pad));
    for (int button = 0; button < SDL_CONTROLLER_BUTTON_MAX; ++button) reportPadButton(button, false);
    for (int axis = 0; axis < SDL_CONTROLLER_AXIS_MAX; ++axis) reportPadAxis(axis, 0);
}

}  // namespace

void reportDeviceEvent(const SDL_Event& event) {
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            if (!event.key.repeat) Input::reportKey(keyOf(event.key.keysym), event.type == SDL_KEYDOWN);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            Input::reportKey(mouseButton(event.button.button), event.type == SDL_MOUSEBUTTONDOWN);
            break;
        case SDL_MOUSEWHEEL: Input::reportAxis("Mouse ScrollWheel", event.wheel.y * 0.1f); break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            reportPadButton(event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN);
            break;
        case SDL_CONTROLLERAXISMOTION: reportPadAxis(event.caxis.axis, event.caxis.value); break;
        case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
        case SDL_CONTROLLERDEVICEREMOVED: letGoOfPad(event.cdevice.which); break;
    }
}

}  // namespace engine
