#include "game/ui/caption.h"

#include "game/state/splashscript.h"

namespace ui {

COMPONENT(caption);

void caption::awake() { object.setText(state::splashscript::getinterfacetext(text)); }

void caption::reloadlanguage() {
    for (Object* root : World::roots()) relabel(*root);
}

void caption::relabel(Object& object) {
    if (caption* own = object.find<caption>()) own->awake();
    for (Object* part : object.inside()) relabel(*part);
}

CONTENT_CHECK(captions) {
    const Data texts = Content::text("csvinterfacetext");
    for (const auto& [name, object] : Check::allObjects()) {
        const Data number = object["caption"]["text"];
        if (!number) continue;
        const Data row = number.whole() > 0 ? texts[number.whole() - 1] : Data();
        if (!row || row[0].text() == "-") check.complain(number, "there is no interface text " + number.text());
        if (!object["label"]) check.complain(number, name + " has a caption but no label");
    }
}

}  // namespace ui
