#include "game/battle/cityobjects/children.h"

namespace battle {

ChildRole roleOf(const Object& child) {
    if (hasOneOf(child, {"mcweakpoint", "mcboss2crate", "mcfunnel", "mcboss2turret", "mcarm", "mcgunturret",
                         "mcexhaust", "mcshiplazermader", "mcshipomegalazer"}))
        return ChildRole::independent;
    if (hasOneOf(child, {"mcads", "mcwheel", "mcletitbe", "mcshadow"})) return ChildRole::fitting;
    if (child.nameHas("mcflag")) return ChildRole::flag;
    if (child.nameHas("mcmasker")) return ChildRole::overlay;
    if (child.nameHas("mcwater")) return ChildRole::drop;
    if (child.nameHas("mcquestmark")) return ChildRole::questMark;
    if (hasOneOf(child, {"mcroof", "mcwindow", "mcdoor", "mcfx", "mcgun"})) return ChildRole::point;
    return ChildRole::rubble;
}

}  // namespace battle
