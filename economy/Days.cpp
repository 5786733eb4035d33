#include "economy/Days.h"

#include <fmt/format.h>

#include <chrono>
#include <cmath>

namespace quill::Days {

namespace {
constexpr double SECONDS = 24 * 3600;
constexpr double BEHIND_UTC = 7 * 3600;
constexpr int MONDAY_TO_FIRST_DAY = 3;  // 1970 began with a Thursday
}  // namespace

std::int64_t at(double time) { return std::int64_t(std::floor((time - BEHIND_UTC) / SECONDS)); }
double begin(std::int64_t day) { return double(day) * SECONDS + BEHIND_UTC; }
int weekday(std::int64_t day) { return int(((day + MONDAY_TO_FIRST_DAY) % 7 + 7) % 7); }

std::string name(std::int64_t day) {
    const std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(day))};
    return fmt::format("{}-{:02}-{:02}", int(date.year()), unsigned(date.month()),
                       unsigned(date.day()));
}

}  // namespace quill::Days
