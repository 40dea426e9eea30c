#include "game/state/skinlooks.h"

namespace state {
namespace {

// The templates of a look are called its stem, the skin's number from 1, and its ending.
struct Look {
    List<Template> SkinLooks::*table;
    const char* stem;
    const char* ending = "";

    std::string key(int skin) const { return stem + numText(skin + 1) + ending; }
};

constexpr Look looks[]{
    {&SkinLooks::ragezillaheadanimator, "ragezillahead"},
    {&SkinLooks::ragezillahornanimator, "ragezillahorn"},
    {&SkinLooks::ragezillahandanimator, "ragezillahand"},
    {&SkinLooks::ragezillaparentanimator, "ragezillaparent"},
    {&SkinLooks::azurathheadanimator, "azurathhead"},
    {&SkinLooks::azurathparentanimator, "azurathparent"},
    {&SkinLooks::doomterraheadanimator, "doomterrahead"},
    {&SkinLooks::doomterraparentanimator, "doomterraparent"},
    {&SkinLooks::doomterrahandanimator, "doomterrahand"},
    {&SkinLooks::vetterisbodyanimator, "vetterisbody"},
    {&SkinLooks::nullisarparentanimator, "nullisarparent"},
    {&SkinLooks::nullisarbackanimator, "nullisarback"},
    {&SkinLooks::nullisarheadanimator, "nullisarhead"},
    {&SkinLooks::nebularbodyanimator, "nebularbody"},
    {&SkinLooks::nebularrockanimator, "nebularrock"},
    {&SkinLooks::goldkingparentanimator, "goldkingparent"},
    {&SkinLooks::goldkingbodyanimator, "goldkingbody"},
    {&SkinLooks::goldkinghandleftanimator, "goldkinghandleft"},
    {&SkinLooks::goldkinghandrightanimator, "goldkinghandright"},
    {&SkinLooks::anoparentanimator, "anohead"},
    {&SkinLooks::anojawanimator, "anojaw"},
    {&SkinLooks::anohandleftanimator, "anohandleft"},
    {&SkinLooks::anohandrightanimator, "anohandright"},
    {&SkinLooks::ezerheadanimator1, "ezerhead", "1"},
    {&SkinLooks::ezerheadanimator2, "ezerhead", "2"},
    {&SkinLooks::obeliskanimator, "obeliskanimator"},
};

// Which parts of a vorl's rig a skin changes.
struct Outfit {
    std::vector<std::pair<const char*, List<Template> SkinLooks::*>> worn;
    std::vector<const char*> byState{};  // their state is the skin
    const char* lacked = "";
    List<int> lackedBy{};
};

const Outfit outfits[]{
    {.worn = {{"mcparent", &SkinLooks::ragezillaparentanimator},
              {"mchead", &SkinLooks::ragezillaheadanimator},
              {"mchand", &SkinLooks::ragezillahandanimator},
              {"mchorn", &SkinLooks::ragezillahornanimator}}},
    {.worn = {{"mcparent", &SkinLooks::azurathparentanimator}, {"mchead", &SkinLooks::azurathheadanimator}},
     .byState = {"mchand"}},
    {.worn = {{"mcparent", &SkinLooks::doomterraparentanimator},
              {"mchead", &SkinLooks::doomterraheadanimator},
              {"mchand", &SkinLooks::doomterrahandanimator}},
     .lacked = "mcjaw",
     .lackedBy = {9}},
    {.worn = {{"mcparent", &SkinLooks::vetterisbodyanimator}},
     .byState = {"mcbackcannonturret"},
     .lacked = "mcflap",
     .lackedBy = {7, 10}},
    {.worn = {{"mcparent", &SkinLooks::nullisarparentanimator},
              {"mcspines", &SkinLooks::nullisarbackanimator},
              {"mchead", &SkinLooks::nullisarheadanimator}}},
    {.worn = {{"mcparent", &SkinLooks::nebularbodyanimator}, {"mchorn", &SkinLooks::nebularrockanimator}},
     .byState = {"mcnebumouth1", "mcnebumouth2", "mcnebumouth3"},
     .lacked = "mcnebueyes",
     .lackedBy = {6, 8, 9, 10}},
    {.worn = {{"mcparent", &SkinLooks::goldkingparentanimator},
              {"mcbody", &SkinLooks::goldkingbodyanimator},
              {"mchand", &SkinLooks::goldkinghandleftanimator},
              {"mchand2", &SkinLooks::goldkinghandrightanimator}}},
    {.worn = {{"mcparent", &SkinLooks::anoparentanimator},
              {"mcjaw", &SkinLooks::anojawanimator},
              {"mcvasheeraclaw1", &SkinLooks::anohandleftanimator},
              {"mcvasheeraclaw2", &SkinLooks::anohandrightanimator}},
     .byState = {"mchandsmull", "mchandsmullsmull"}},
    {.worn = {{"mcface1", &SkinLooks::ezerheadanimator1},
              {"mcfaceskill", &SkinLooks::ezerheadanimator1},
              {"mcface2", &SkinLooks::ezerheadanimator2},
              {"mcpebbles", &SkinLooks::obeliskanimator}},
     .byState = {"mcarmor", "mcarmorback"},
     .lacked = "mcstar",
     .lackedBy = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}},
};

}  // namespace

void SkinLooks::load() {
    *this = {};
    for (const Look& look : looks)
        for (int skin = 0; skin < skins; ++skin) (this->*look.table).add(Template::named(look.key(skin)));
}

void SkinLooks::dress(Object& rig, int vorl, int skin) const {
    const Outfit& outfit = outfits[vorl];
    const auto each = [&](const char* key, const auto& change) {
        if (const Obj part = rig.part(key)) change(*part);  // a corpse may have lost some
    };
    for (const auto& [key, bySkin] : outfit.worn)
        each(key, [&, look = (this->*bySkin)[skin]](Object& part) { part.wear(look); });
    for (const char* key : outfit.byState) each(key, [&](Object& part) { part.setState(skin); });
    if (outfit.lackedBy.contains(skin)) each(outfit.lacked, [](Object& part) { part.hide(); });
}

CONTENT_CHECK(skinlooks) {
    for (const Look& look : looks)
        for (int skin = 0; skin < SkinLooks::skins; ++skin)
            if (!Content::templates()[look.key(skin)])
                check.complain(Content::table("skins"), "a skin lacks its template " + look.key(skin));

    for (int vorl = 0; const Outfit& outfit : outfits) {
        const Data rig = Content::templates()["mcvorl" + numText(++vorl)];
        std::vector<const char*> keys = outfit.byState;
        for (const auto& [key, bySkin] : outfit.worn) keys.push_back(key);
        if (!outfit.lackedBy.empty()) keys.push_back(outfit.lacked);
        for (const std::string key : keys)
            if (rig && !Check::part(rig, key)) check.complain(rig, "the skins need the part " + key);
    }
}

}  // namespace state
