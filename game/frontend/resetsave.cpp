#include "game/frontend/resetsave.h"

#include "game/frontend/mainmenuscript.h"
#include "game/frontend/optionsmenu.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"
#include "game/ui/parentscript.h"
#include "game/ui/placing.h"

namespace frontend {

using state::splashscript;

static constexpr int vorlsAnAct = 3;
static constexpr int warningText = 251;
static constexpr float emptyBar = -134, barLength = 131.2f;

static int vorls() { return splashscript::texts.vorlname.size(); }

RELAY(mainmenuscript, loadpreresetsavemader) {
    self.options.loadoptionssetting();
    self.resetsave.loadpreresetsavemader();
}
RELAY(mainmenuscript, resetnextact) { self.resetsave.resetnextact(); }
RELAY(mainmenuscript, showwarningsave) { self.resetsave.showwarningsave(call.number); }
RELAY(mainmenuscript, yesdelete) { self.resetsave.yesdelete(); }
RELAY(mainmenuscript, nodelete) { self.resetsave.loadresetsavemader(); }

static void showVorl(const ui::parentscript& row, int vorl) {
    const float level = splashscript::progress.vorllevel[vorl];
    row.mc1->setState(vorl);
    row.txt1->setText(splashscript::texts.vorlname[vorl] + "\n" + state::Texts::level(numText(level)));
    ui::setLocalX(*row.mc3, level / splashscript::tuning.maxlevel * barLength + emptyBar);
}

void ResetSave::loadpreresetsavemader() {
    indexreset = 0;
    loadresetsavemader();
}

void ResetSave::resetnextact() {
    if (++indexreset * vorlsAnAct >= vorls()) indexreset = 0;
    loadresetsavemader();
}

void ResetSave::loadresetsavemader() {
    mcwarningsave->hide();
    mcresetsavemader->show();
    mcresetact->setState(indexreset);
    for (int i = 0; i < vorlsAnAct; ++i) {
        const int vorl = i + vorlsAnAct * indexreset;
        mcresetsavepervorl[i]->setActive(vorl < vorls());
        if (vorl < vorls()) showVorl(mcresetsavepervorl[i]->get<ui::parentscript>(), vorl);
    }
}

void ResetSave::showwarningsave(int ke) {
    vorlresetke = ke + vorlsAnAct * indexreset;
    const std::string& name = splashscript::texts.vorlname[vorlresetke];
    textbtnwarningreset->setText(state::replaceAll(splashscript::getinterfacetext(warningText), "[vorlname]", name));
    mcwarningsave->show();
    close();
}

void ResetSave::yesdelete() {
    splashscript::resetvorlmutation(vorlresetke);
    loadresetsavemader();
    splashscript::savegame();
}

void ResetSave::close() { mcresetsavemader->hide(); }

}  // namespace frontend
