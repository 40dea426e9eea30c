#pragma once

#include "engine/engine.h"

namespace state {

// For each body part that a skin changes, the eleven templates that it may wear:
// `head.wear(skinlooks.ragezillaheadanimator[skin])`. Skin 0 is the template "ragezillahead1".
struct SkinLooks {
    static constexpr int skins = 11;

    List<Template> ragezillaheadanimator, ragezillahornanimator, ragezillahandanimator, ragezillaparentanimator;
    List<Template> azurathheadanimator, azurathparentanimator;
    List<Template> doomterraheadanimator, doomterraparentanimator, doomterrahandanimator;
    List<Template> vetterisbodyanimator;
    List<Template> nullisarparentanimator, nullisarbackanimator, nullisarheadanimator;
    List<Template> nebularbodyanimator, nebularrockanimator;
    List<Template> goldkingparentanimator, goldkingbodyanimator, goldkinghandleftanimator, goldkinghandrightanimator;
    List<Template> anoparentanimator, anojawanimator, anohandleftanimator, anohandrightanimator;
    List<Template> ezerheadanimator1, ezerheadanimator2, obeliskanimator;

    void load();
    void dress(Object& rig, int vorl, int skin) const;  // in battle and in the shop alike
};

}  // namespace state
