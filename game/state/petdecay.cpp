#include "game/state/petdecay.h"

#include <limits>

#include "game/state/savedtime.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"

namespace state {
namespace {

constexpr double minutesPerPoop = 5;

double periodsBegun(double minutes, double periodMinutes) { return std::ceil(minutes / periodMinutes); }

void lower(int& meter, double steps, float perStep) {
    meter = static_cast<int>(std::max(0.0, meter - steps * ceilwhole(perStep)));
}

// Poops drop only while the meter is at least half full.
void dropPoops(int& meter, int& lying, double minutes) {
    const Tuning& tuning = splashscript::tuning;
    const double aboveHalf = meter - tuning.poopmax * 0.5;
    if (aboveHalf < 0) return;
    const double drops =
        std::min(periodsBegun(minutes, minutesPerPoop), std::floor(aboveHalf / ceilwhole(tuning.poopperpoop)) + 1);
    lower(meter, drops, tuning.poopperpoop);
    lying = static_cast<int>(std::min<double>(lying + drops, std::numeric_limits<int>::max()));
}

}  // namespace

void PetDecay::itungselisihwaktu(int vorl) {
    Progress& progress = splashscript::progress;
    const Tuning& tuning = splashscript::tuning;
    const std::optional<Date> saved = SavedTime::date(progress.vorlsavedtime);
    const double minutes = saved ? Clock::minutesBetween(*saved, Clock::now()) : 0;
    if (minutes <= 0) return;

    lower(progress.vorlhungrylevel[vorl], periodsBegun(minutes, tuning.hungerreducepertimer), tuning.hungerreduceper);
    lower(progress.vorlhappinesslevel[vorl], periodsBegun(minutes, tuning.happyreducepertimer), tuning.happyreduceper);
    dropPoops(progress.vorlpooplevel[vorl], progress.vorlpoopamount[vorl], minutes);
}

}  // namespace state
