#include "game/battle/setup/perks.h"

#include "game/state/splashscript.h"

namespace battle::perks {

using state::splashscript;

static int vorl() { return splashscript::handover.vorlused; }

bool ownsMutation(int mutation) { return splashscript::mutations.owned(mutation); }

float mutation(int mutation) { return ownsMutation(mutation) ? splashscript::mutations.value(mutation) : 0; }

float mutation2(int mutation) { return ownsMutation(mutation) ? splashscript::mutations.value2(mutation) : 0; }

int decoration(int decoration) {
    const int purchases = splashscript::progress.vorldecorowned[vorl()][decoration] + 1;
    return purchases > 0 ? splashscript::tuning.decoreffect[vorl()][decoration] * purchases : 0;
}

int skinWorn() { return splashscript::progress.vorlskinchoosen[vorl()]; }

float skin(int skin) { return skinWorn() == skin ? splashscript::tuning.skinnumba[vorl()][skin] : 0; }

}  // namespace battle::perks
