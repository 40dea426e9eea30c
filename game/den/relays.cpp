// What the den's clips may raise. An operation that the den does not offer is passed over.
#include "game/ui/parentscript.h"
#include "game/ui/soundtable.h"

namespace den {

using ui::parentscript;
using ui::tellScene;

RELAY(parentscript, loadidle) { tellScene("loadidle"); }
RELAY(parentscript, loadmutation) { tellScene("loadmutation"); }
RELAY(parentscript, loadskills) { tellScene("loadskills"); }
RELAY(parentscript, loadcities) { tellScene("loadcities"); }
RELAY(parentscript, loadquests) { tellScene("loadquests"); }

RELAY(parentscript, upgradevorlbubble) { tellScene("gobubble"); }
RELAY(parentscript, tamabaloondone) { tellScene("gotamabaloon"); }
RELAY(parentscript, vorlchompmeat) { tellScene("gochompmeat"); }
RELAY(parentscript, vorlchompdecide) { tellScene("gochompdecide"); }
RELAY(parentscript, dustingdone) { tellScene("dustingdone", {0, &self.object}); }
RELAY(parentscript, tamameatready) { tellScene("tamameatready", {0, &self.object}); }

RELAY(parentscript, gosoundmeattama) { ui::SoundTable::playthissound(75); }
RELAY(parentscript, soundquestanimationcomplete) { ui::SoundTable::playthissound(40); }

}  // namespace den
