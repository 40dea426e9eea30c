#include "game/state/savedtime.h"

#include <sstream>

#include "game/state/cloudsave.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"

namespace state {
namespace {

enum { day, month, year, hour, minute };

}  // namespace

List<int> SavedTime::now() {
    const Date date = Clock::now();
    return {date.day, date.month, date.year, date.hour, date.minute};
}

std::optional<Date> SavedTime::date(const List<int>& time) {
    const Date moment{time[year], time[month], time[day], time[hour], time[minute]};
    if (moment.year < 1 || moment.year > 9999 || !moment.possible()) return std::nullopt;
    return moment;
}

std::string SavedTime::description(const List<int>& time) {
    return numText(time[day]) + "/" + numText(time[month]) + "/" + numText(time[year]) + "\n" + twoDigits(time[hour]) +
           ":" + twoDigits(time[minute]);
}

std::string SavedTime::shown(const std::string& described) {
    std::istringstream text(described);
    List<int> time(5);
    for (int& number : time) {
        if (!(text >> number)) return "";
        text.ignore();
    }
    return date(time) ? description(time) : "";
}

void SavedTime::showAsLocal(const List<int>& time) {
    splashscript::cloudsave.savelocalday = numText(time[day]) + "/" + numText(time[month]) + "/" + numText(time[year]);
    splashscript::cloudsave.savelocalhour = twoDigits(time[hour]);
    splashscript::cloudsave.savelocalminute = twoDigits(time[minute]);
}

}  // namespace state
