#include "game/den/upgradescript.h"

#include "game/den/armamentdetail.h"
#include "game/den/armamenttab.h"
#include "game/den/bestiary.h"
#include "game/den/bubbles.h"
#include "game/den/citymap.h"
#include "game/den/decorations.h"
#include "game/den/decorshop.h"
#include "game/den/denbirds.h"
#include "game/den/dencamera.h"
#include "game/den/denpanels.h"
#include "game/den/densetup.h"
#include "game/den/labtabs.h"
#include "game/den/mutationlab.h"
#include "game/den/pet.h"
#include "game/den/petting.h"
#include "game/den/piles.h"
#include "game/den/questboard.h"
#include "game/den/skillsky.h"
#include "game/den/statspanel.h"
#include "game/state/splashscript.h"
#include "game/ui/btnscript.h"
#include "game/ui/secretpopups.h"

namespace den {

COMPONENT(upgradescript);
OPERATION(upgradescript, prepsavegame);

upgradescript::upgradescript()
    : setup(rooms.make<DenSetup>()),
      camera(rooms.make<DenCamera>()),
      panels(rooms.make<DenPanels>()),
      birds(rooms.make<DenBirds>()),
      tabs(rooms.make<LabTabs>()),
      lab(rooms.make<MutationLab>()),
      armaments(rooms.make<ArmamentTab>()),
      detail(rooms.make<ArmamentDetail>()),
      bestiary(rooms.make<Bestiary>()),
      stats(rooms.make<StatsPanel>()),
      sky(rooms.make<SkillSky>()),
      map(rooms.make<CityMap>()),
      quests(rooms.make<QuestBoard>()),
      pet(rooms.make<Pet>()),
      piles(rooms.make<Piles>()),
      petting(rooms.make<Petting>()),
      bubbles(rooms.make<Bubbles>()),
      decorations(rooms.make<Decorations>()),
      shop(rooms.make<DecorShop>()),
      popups(rooms.make<ui::SecretPopups>()) {}

void upgradescript::start() { setup.run(); }

// What is still being swept up is paid.
void upgradescript::quitting() {
    piles.finishDusting();
    prepsavegame();
}

// Meat and piles store their counts as they come and go.
void upgradescript::prepsavegame() { state::splashscript::savegame(); }

Routine DenRoom::reveal(const List<Obj>& buttons, std::function<void(int ke)> draw) {
    return every(0.05f, [buttons, draw = std::move(draw), next = 0]() mutable {
        if (next >= buttons.size()) return Routine::current().stop();
        const int ke = next++;
        buttons[ke]->show();
        buttons[ke]->get<ui::btnscript>().ke = ke;
        draw(ke);
    });
}

void hideAll(const List<Obj>& objects) {
    for (const Obj& object : objects) object->hide();
}

void enableColliders(const List<Obj>& buttons, bool enabled) {
    for (const Obj& button : buttons) button->collider().setEnabled(enabled);
}

}  // namespace den
