#include "game/state/fpsscript.h"

#include "game/state/splashscript.h"
#include "game/state/texts.h"

namespace state {

COMPONENT(fpsscript);

void fpsscript::picture() {
    deltaTime += (Application::secondsSincePicture() - deltaTime) * 0.1f;
    if (deltaTime <= 0) return;
    fpse = 1 / deltaTime;
    const long tenths = std::lround(deltaTime * 10000);
    const List<int>& display = splashscript::settings.defaultres;
    txt1->setText(std::to_string(tenths / 10) + "." + std::to_string(tenths % 10) + " ms (" +
                  std::to_string(std::lround(fpse)) + " fps)\n" + sizeText(display[0], display[1]) + "\n" +
                  sizeText(Screen::width(), Screen::height()));
}

}  // namespace state
