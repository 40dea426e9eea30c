#include "game/state/savenotice.h"

#include "game/state/splashscript.h"
#include "game/state/texts.h"

namespace state {
namespace {

const Template mcsavenotice{"mcsavenotice"};

constexpr int failedText = 544, lostText = 545, gaveWayText = 546, deviceSaveLostText = 547;
constexpr float designedWidth = 12.8f;

Obj shown;
const NewRun reset{[] { shown = {}; }};

}  // namespace

COMPONENT(savenotice);

void savenotice::saveFailed() {
    warn("The game could not be saved");
    show(failedText);
}

void savenotice::saveLost() { show(lostText); }

void savenotice::saveGaveWay() { show(gaveWayText); }

void savenotice::deviceSaveLost() { show(deviceSaveLostText); }

bool savenotice::saysSaveLost() { return shown && shown->get<savenotice>().text == lostText; }

void savenotice::saveWorked() {
    if (shown) shown->destroy();
}

void savenotice::show(int text) {
    if (!shown) {
        shown = spawn(mcsavenotice);
        shown->outliveScenes();
    }
    savenotice& notice = shown->get<savenotice>();
    notice.text = text;
    notice.language = -1;
}

// It reads the table itself: during the splash the shared texts are not in the player's language yet.
void savenotice::update() {
    if (language == splashscript::settings.vorllanguageselected) return;
    language = splashscript::settings.vorllanguageselected;
    txtsavenotice->setText(Texts::cellText(Content::text("csvinterfacetext")[text - 1][language].text()));
}

void savenotice::picture() {
    const Box view = Camera::view();
    const float size = view.width() / designedWidth;
    object.setScale({size, size});
    object.moveTo(view.centre().x, view.top);
}

}  // namespace state
