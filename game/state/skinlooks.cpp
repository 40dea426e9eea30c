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
};

}  // namespace

void SkinLooks::load() {
    *this = {};
    for (const Look& look : looks)
        for (int skin = 0; skin < skins; ++skin) (this->*look.table).add(Template::named(look.key(skin)));
}

CONTENT_CHECK(skinlooks) {
    for (const Look& look : looks)
        for (int skin = 0; skin < SkinLooks::skins; ++skin)
            if (!Content::templates()[look.key(skin)])
                check.complain(Content::table("skins"), "a skin lacks its template " + look.key(skin));
}

}  // namespace state
