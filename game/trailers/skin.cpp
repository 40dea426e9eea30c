#include "game/state/splashscript.h"
#include "game/state/texts.h"

namespace trailers {

// The first vorl runs through its skins. Each is a part of `mc1`, with a label for its name.
class trailerskinscript : public Component {
public:
    NEEDED_PART(mc1);

private:
    void start() override {
        mc1->setState(1);
        const List<std::string>& names = state::splashscript::texts.vorlskinlist[0];
        for (int skin = 0; skin < mc1->childCount(); ++skin) mc1->child(skin).part("txtname")->setText(names[skin]);
    }
};

COMPONENT(trailerskinscript);

}  // namespace trailers
