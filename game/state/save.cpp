#include "game/state/save.h"

#include "game/state/savedfields.h"
#include "game/state/savedtime.h"
#include "game/state/saverecord.h"

namespace state {

Save Save::live;

Save Save::savenow() {
    live.vorlsavedtime = SavedTime::now();
    return live;
}

void Save::makeLive() const {
    for (const SavedField& field : savedFields())
        field.visit([](auto& into, const auto& from) { into = from; }, live, *this);
}

std::string Save::bytes() const { return SaveRecord::write(*this); }

}  // namespace state
