#pragma once

#include <chrono>
#include <cstdint>
#include <string>

namespace platform {
class Clock;
}

namespace quill {

/// The days of the shop. They begin at midnight seven hours behind UTC, as all dates of the content
/// tables do. Times are seconds since 1970, by the server's clock.
namespace Days {

double now(const platform::Clock& clock);
std::int64_t at(double time);
std::int64_t today(const platform::Clock& clock);
double begin(std::int64_t day);
/// 0 for a Monday.
int weekday(std::int64_t day);
std::chrono::year_month_day date(std::int64_t day);
/// As "2027-05-31".
std::string name(std::int64_t day);

/// What is left, in seconds, of a wait that takes `longest` at most. One that is said to take
/// longer began on a machine whose date was wrong, and is over.
double waitLeft(double end, double now, double longest);

}  // namespace Days

}  // namespace quill
