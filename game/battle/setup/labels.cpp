#include "game/battle/setup/labels.h"

#include "game/state/splashscript.h"

namespace battle {

using state::splashscript;

static void fill(Object& object, const std::map<std::string, int>& texts) {
    if (object.hasLabel() && object.label().text().empty())
        if (const auto text = texts.find(object.key()); text != texts.end())
            object.setText(splashscript::getinterfacetext(text->second));
    for (Object* child : object.inside()) fill(*child, texts);
}

void Labels::reloadlanguage() const {
    const char* column = splashscript::edition.onPhone() ? "touch" : "desktop";
    std::map<std::string, int> texts;
    for (const Data row : Content::table("battlelabels")) texts[row["label"].text()] = row[column].whole();
    for (Object* root : World::roots()) fill(*root, texts);
}

}  // namespace battle
