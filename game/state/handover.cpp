#include "game/state/handover.h"

#include "game/state/splashscript.h"

namespace state {

#define WATCH_HANDOVER(name) WATCH(name, splashscript::handover.name)
WATCH_HANDOVER(vorlused);
WATCH_HANDOVER(cityselected);
WATCH_HANDOVER(citycheckpointselected);
WATCH_HANDOVER(endlessmode);
WATCH_HANDOVER(stagewin);
WATCH_HANDOVER(distancereached);
WATCH_HANDOVER(walkedoff);
WATCH_HANDOVER(ptsgained);
WATCH_HANDOVER(expmultipliergained);
WATCH_HANDOVER(bonusmutationpts);
WATCH_HANDOVER(bonusexpprs);
WATCH_HANDOVER(paidmutationpts);
WATCH_HANDOVER(halokeyacquired);
WATCH_HANDOVER(petgoten);
WATCH_HANDOVER(petgotenno);
WATCH_HANDOVER(petgottenlevel);
WATCH_HANDOVER(zapdamage);
WATCH_HANDOVER(clawdamage);
WATCH_HANDOVER(zapcost);
WATCH_HANDOVER(meleecost);
WATCH_HANDOVER(newquestnotif);
WATCH_HANDOVER(questcompletedfx);
WATCH_HANDOVER(resetstatyea);
WATCH_HANDOVER(donetutorialyea);

}  // namespace state
