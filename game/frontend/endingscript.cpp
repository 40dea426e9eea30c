#include "game/frontend/endingscript.h"

#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/cursorscript.h"
#include "game/ui/parentscript.h"
#include "game/ui/transition.h"

#include <ranges>

namespace frontend {
namespace {

using state::splashscript;

constexpr float linePause = 3, secondsPerCharacter = 0.02f;
constexpr int shown = 1;

// Not parts of the scene, which would hold all nine in memory.
Template pictureOf(int vorl) { return Template::named("ending" + numText(vorl + 1)); }

void dress(const Object& picture, int skin) {
    for (const Obj& part : picture.children())
        if (const Obj dyed = part->childNamed("mcskin")) dyed->setState(skin);
}

}  // namespace

COMPONENT(endingscript);
OPERATION(endingscript, goout);
OPERATION(endingscript, goout2);

void endingscript::start() {
    const int vorl = splashscript::handover.vorlused;
    ui::Transition::arrive();
    soundbgm->sound().volume = splashscript::settings.vorlvolbgm / 100;
    soundbgm->sound().play();
    splashscript::loadresolution();
    ui::cursorscript::shared().reloadmader();

    dress(spawn(pictureOf(vorl), mcending->position(), *mcending), splashscript::progress.vorlskinchoosen[vorl]);
    const std::string texte = splashscript::getinterfacetext(Content::table("vorls")[vorl]["endingtext"].whole());
    for (const auto line : std::views::split(texte, '\n')) endtextlist.add(std::string(line.begin(), line.end()));
    pauseBeforeLine();
}

void endingscript::pauseBeforeLine() {
    after(linePause, [this] { beginLine(); });
}

void endingscript::beginLine() {
    if (endtextindex < 0) {
        endtextindex = 0;
        mcblack->setState(shown);
    }
    if (endtextindex >= endtextlist.size()) return btnend->show();
    typeindex = 0;
    after(secondsPerCharacter, [this] { typetimer(); });
}

void endingscript::typetimer() {
    const std::string& line = endtextlist[endtextindex];
    txtending->setText(earlierLines + std::string(firstCharacters(line, ++typeindex)));
    if (typeindex < characterCount(line)) {
        after(secondsPerCharacter, [this] { typetimer(); });
        return;
    }
    earlierLines += line + '\n';
    ++endtextindex;
    pauseBeforeLine();
}

void endingscript::goout() {
    const ui::parentscript& panel = mccredits->get<ui::parentscript>();
    splashscript::texts.loadcreditstext(panel.txtcredits, panel.mc1, panel.txt1);
    mctextmader->hide();
    mccredits->show();
    mccredits->setState(shown);
}

void endingscript::goout2() { ui::Transition::leave("upgrade"); }

CONTENT_CHECK(endings) {
    for (const Data row : Content::table("vorls"))
        if (const Data picture = pictureOf(row["vorl"].whole()).data(); picture && !Check::part(picture, "mcskin"))
            check.complain(picture, "no part mcskin shows the vorl's skin");
}

}  // namespace frontend
