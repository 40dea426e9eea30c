#include "game/ui/hatching.h"

#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/soundtable.h"

namespace ui {
namespace {

using state::splashscript;

const state::Handover& handover = splashscript::handover;
const Template fxeggcracked{"fxeggcracked"};
const List<int> eggSounds{86, 144, 199};

constexpr int crackSound = 87, starSound = 76;
constexpr int makesRoom = 3;
constexpr int shellPieces = 6;
constexpr int fullStoreText = 111;

// In thousandths: as far to either side, and only upwards.
Vec2 scatter(int sideways, int upwards) {
    return {Random::range(-sideways, sideways) / 1000.f, Random::below(upwards) / 1000.f};
}

}  // namespace

void Hatching::hideArmament() {
    for (const Obj& part : {mcfound, fxpetlight, mcpetstarbase}) part->hide();
}

void Hatching::cekloadegg() {
    if (handover.petgoten != -1) after(1, [this] { dropEgg(); });
}

void Hatching::dropEgg() {
    splashscript::playlumvik("GrumvollEggGotten");
    SoundTable::playthissound(eggSounds[handover.petgoten]);
    mcegglist[handover.petgoten]->show();
    mcscoreparent->setState(makesRoom);
    after(2, [this] { openEgg(); });
}

void Hatching::openEgg() {
    SoundTable::playthissound(crackSound);
    splashscript::playlumvik("GrumvollEggOpen");
    Object& egg = *mcegglist[handover.petgoten];
    egg.setState(1);
    if (handover.petgoten == 0) scatterShell(egg);
    for (const Obj& part : {mcfound, fxpetlight, mcpetstarbase}) part->show();
    mcpetgot->setState(handover.petgotenno);
    txtarmamentname->setText(splashscript::texts.armamentname[handover.petgotenno]);
    if (storeFull) txtbtnpetacquired->setText(splashscript::getinterfacetext(fullStoreText));
    every(0.1f, [this] { lightNextStar(); });
}

void Hatching::scatterShell(Object& egg) {
    for (const Obj& part : egg.children())
        if (part->nameHas("mccracked")) part->body().velocity = scatter(100000, 5000);
    for (int piece = 0; piece < shellPieces; ++piece) {
        const Vec2 offset = scatter(1000, 500);
        Object& shell = spawn(fxeggcracked, egg.position() + Vec3{offset.x, offset.y});
        shell.layer = Random::between(12, 14);
        shell.body().velocity = scatter(2500, 5000);
    }
}

void Hatching::lightNextStar() {
    if (starsLit > handover.petgottenlevel || starsLit >= mcpetstar.size()) return Routine::current().stop();
    mcpetstar[starsLit++]->setState(1);
    SoundTable::playthissound(starSound);
}

}  // namespace ui
