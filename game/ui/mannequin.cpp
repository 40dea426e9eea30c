#include "game/ui/mannequin.h"

#include "engine/world/blueprint.h"
#include "game/state/skinlooks.h"
#include "game/state/splashscript.h"

namespace ui {
namespace {

constexpr int ordersALayer = 60;
constexpr int corpseState = 4;  // of the rigs that can fall

// A rig spreads over several of the battle's layers. Here they become bands of orders in the stand's one layer.
void sortInto(const Object& stand, Object& part) {
    if (const SortingLayer own = part.sortingOver({})) {
        part.setOrder(stand.order() + (own.rank - SortingLayer("vorl body").rank) * ordersALayer + part.order());
        part.setSortingLayer(stand.sortingLayer());
    }
    for (Object* below : part.inside()) sortInto(stand, *below);
}

}  // namespace

COMPONENT(mannequin);

void mannequin::show(int vorl, int skin) {
    if (vorl == shownVorl && skin == shownSkin) return;
    shownVorl = vorl;
    shownSkin = skin;
    if (figure) figure->destroy();

    const Data fit = Content::table("mannequins")[vorl];
    figure = Template::named(fit["rig"].text()).blueprint().likeness(object);
    for (Object* part : figure->inside()) part->setActive(part->key() == "mcparent");
    for (const std::string& key : fit["without"].words()) figure->part(key)->hide();
    dress();
    figure->setLocalPosition(fit["at"].point());
    figure->setScale(fit["scale"].number(1));
    sortInto(object, *figure);
}

void mannequin::enabled() {
    if (figure) dress();
}

void mannequin::dress() {
    for (const auto& [key, state] : Content::table("mannequins")[shownVorl]["with"].entries()) {
        figure->part(key)->show();
        figure->part(key)->setState(state.whole());
    }
    state::splashscript::skinlooks.dress(*figure, shownVorl, shownSkin);
}

// A photograph shows only how it lies.
void mannequin::fall() {
    Object& rig = *figure->part("mcparent");
    rig.setState(corpseState);
    rig.animator().show(corpseState, 1);
}

CONTENT_CHECK(mannequins) {
    for (const Data fit : Content::table("mannequins")) {
        const Data rig = check.needTemplate(fit["rig"]);
        List<std::string> keys = fit["without"].words();
        for (const auto& [key, state] : fit["with"].entries()) keys.push_back(key);
        for (const std::string& key : keys)
            if (rig && !Check::part(rig, key)) check.complain(fit, "the rig has no part '" + key + "'");
    }
}

}  // namespace ui
