#include "engine/application/clock.h"

#include <chrono>
#include <ctime>

namespace engine {
namespace {

std::optional<Date> fixedDate;

std::chrono::year_month_day dayOf(const Date& date) { return std::chrono::year(date.year) / date.month / date.day; }

long secondsOf(const Date& date) {
    const long days = std::chrono::sys_days(dayOf(date)).time_since_epoch().count();
    return ((days * 24 + date.hour) * 60 + date.minute) * 60 + date.second;
}

}  // namespace

bool Date::possible() const {
    const auto within = [](int value, int first, int last) { return value >= first && value <= last; };
    return within(year, 1, 9999) && within(month, 1, 12) && within(day, 1, 31) && dayOf(*this).ok() &&
           within(hour, 0, 23) && within(minute, 0, 59) && within(second, 0, 60);
}

Date Clock::now() {
    if (fixedDate) return *fixedDate;
    const std::time_t time = std::time(nullptr);
    std::tm local{};
    localtime_r(&time, &local);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
}

long Clock::secondsBetween(const Date& earlier, const Date& later) { return secondsOf(later) - secondsOf(earlier); }
long Clock::minutesBetween(const Date& earlier, const Date& later) { return secondsBetween(earlier, later) / 60; }
void Clock::fix(std::optional<Date> date) { fixedDate = date; }

}  // namespace engine
