#include "game/ui/soundtable.h"

#include "game/state/splashscript.h"
#include "game/state/tuning.h"

namespace ui {

using state::splashscript;

const List<SoundTable::Row>& SoundTable::soundlist() {
    static const List<Row> rows = [] {
        List<Row> read;
        for (const Data row : Content::table("sounds")) read.add({row["clips"].words(), row["cap"].whole()});
        return read;
    }();
    return rows;
}

float SoundTable::effectVolume() {
    return splashscript::settings.vorlvolsfx / 100 * splashscript::tuning.soundbalancer;
}

void SoundTable::playthissound(int ke) {
    if (ke >= 0 && ke < soundlist().size()) Sound::play(soundlist()[ke].clips, effectVolume(), ke);
}

CONTENT_CHECK(soundtable) {
    int expected = 0;
    for (const Data row : Content::table("sounds")) {
        if (row["id"].whole(-1) != expected) check.complain(row["id"], "sound " + numText(expected) + " belongs here");
        ++expected;
        for (const std::string& clip : row["clips"].words())
            if (!Content::sounds()[clip]) check.complain(row["clips"], "unknown sound '" + clip + "'");
    }
}

}  // namespace ui
