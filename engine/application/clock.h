#pragma once

#include <optional>

namespace engine {

struct Date {
    int year = 2000, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    bool possible() const;
};

// The local date and time.
class Clock {
public:
    static Date now();
    static long minutesBetween(const Date& earlier, const Date& later);  // whole, rounded towards 0
    static long secondsBetween(const Date& earlier, const Date& later);
    static void fix(std::optional<Date> date);  // for tests: it stands still at that date
};

}  // namespace engine
