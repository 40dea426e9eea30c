#include "game/state/migration.h"

#include "game/state/newgame.h"
#include "game/state/petdecay.h"

namespace state {

void Migration::copylocalvariablefromthisdata(Save save) {
    const Save fresh = NewGame::values();
    if (save.vorlmousespd == 0) save.vorlmousespd = fresh.vorlmousespd;
    if (save.vorllanguageselected < 0 || save.vorllanguageselected >= Settings::languages)
        save.vorllanguageselected = 0;
    if (save.vorlsavedtime[0] == 0) save.vorlsavedtime = fresh.vorlsavedtime;
    for (float& level : save.vorllevel)
        if (level <= 0) level = 1;

    save.makeLive();
    for (int vorl = 0; vorl < save.vorllevel.size(); ++vorl) PetDecay::itungselisihwaktu(vorl);
}

}  // namespace state
