#include "game/ui/transition.h"

#include "game/state/handover.h"
#include "game/state/newgame.h"
#include "game/state/splashscript.h"
#include "game/ui/parentscript.h"
#include "game/ui/soundtable.h"

#include <optional>
#include <utility>

namespace ui {
namespace {

using state::splashscript;

state::Handover& handover = splashscript::handover;

enum { closing = 1, opening = 3 };

struct KeptVorl {
    int vorl;
    state::Save save;
};
std::optional<KeptVorl> kept;
const NewRun reset{[] { kept.reset(); }};

Obj closingCurtain;  // goes with its scene

Template curtain() { return Template::named("mctransisi" + numText(handover.vorlused + 1)); }

Object& hang(const Template& look, int state) {
    Object& camera = Camera::object();
    Object& curtain = spawn(look, camera.position() + Vec3{0, 0, 1}, camera);
    curtain.setState(state);
    return curtain;
}

void replaceBorrowedStats() {
    const int vorl = handover.vorlused;
    const bool finished = std::exchange(handover.donetutorialyea, false);
    if (const auto own = std::exchange(kept, std::nullopt); own && own->vorl == vorl)
        return state::NewGame::bringBack(vorl, own->save);
    splashscript::resetvorlmutation(vorl);
    if (finished) splashscript::progress.vorldonetutorial[vorl] = 1;
}

}  // namespace

void Transition::arrive() { hang(curtain(), opening); }

void Transition::leave(const std::string& tujuan) { leave(tujuan, curtain()); }

void Transition::leave(const std::string& tujuan, const Template& look) {
    if (leaving()) return;
    closingCurtain = hang(look, closing);
    closingCurtain->get<parentscript>().scenetujuan = tujuan;
}

bool Transition::leaving() { return static_cast<bool>(closingCurtain); }

void Transition::keepVorl() { kept = {handover.vorlused, state::Save::live}; }

void Transition::returnBorrowedStats() {
    if (std::exchange(handover.resetstatyea, false)) replaceBorrowedStats();
}

void Transition::transisinow(const std::string& tujuan) {
    returnBorrowedStats();
    Scenes::load(tujuan);
}

RELAY(parentscript, soundtransisi) {
    SoundTable::playthissound(Content::table("vorls")[handover.vorlused]["roar"].whole());
}
RELAY(parentscript, transisinow) { Transition::transisinow(self.scenetujuan); }

}  // namespace ui
