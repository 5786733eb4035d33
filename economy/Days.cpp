/*
 * Numbers the shop's days with whole integers, so that names, weekdays and beginnings all follow
 * from one number.
 */
#include "economy/Days.h"

#include <fmt/format.h>

#include <cmath>

#include "platform/tween/Clock.h"

namespace quill::Days {

namespace {
constexpr double SECONDS = 24 * 3600;
constexpr double BEHIND_UTC = 7 * 3600;
constexpr double CORRECTION = 3600;     // by which a clock may be put back
constexpr int MONDAY_TO_FIRST_DAY = 3;  // 1970 began with a Thursday
}  // namespace

// Floor, not a mere cast, keeps earlier times apart: 25199 is day -1, 25200 is day 0.
std::int64_t at(double time) { return std::int64_t(std::floor((time - BEHIND_UTC) / SECONDS)); }
double now(const platform::Clock& clock) { return double(clock.wallTime()) / 1000; }
std::int64_t today(const platform::Clock& clock) { return at(now(clock)); }
double begin(std::int64_t day) { return double(day) * SECONDS + BEHIND_UTC; }
// The second 7 is there because % keeps the sign: day -4 gives -1, then 6, a Sunday.
int weekday(std::int64_t day) { return int(((day + MONDAY_TO_FIRST_DAY) % 7 + 7) % 7); }

std::chrono::year_month_day date(std::int64_t day) {
    return std::chrono::sys_days(std::chrono::days(day));
}

std::string name(std::int64_t day) {
    const std::chrono::year_month_day named = date(day);
    return fmt::format("{}-{:02}-{:02}", int(named.year()), unsigned(named.month()),
                       unsigned(named.day()));
}

double waitLeft(double end, double now, double longest) {
    // Rounds up, so 0.2 seconds still count as 1. With a `longest` of 60, 3660 is kept and 3661
    // becomes 0.
    const double left = std::ceil(end - now);
    return left > 0 && left <= longest + CORRECTION ? left : 0;
}

}  // namespace quill::Days
