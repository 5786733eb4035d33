#pragma once

#include <cstdint>

namespace platform {

/// The time of one client: how long it runs, and the date. It stands still while an event is
/// handled; Tweener::advance() moves it on.
class Clock {
public:
    /// `wallMilliseconds` is the date at the start, in milliseconds since 1970;
    /// `timeZoneOffset` the minutes from local time to UTC, positive west of Greenwich.
    explicit Clock(std::int64_t wallMilliseconds = 0, int timeZoneOffset = 0)
        : wallAtStart_(wallMilliseconds * 1000), timeZoneOffset_(timeZoneOffset) {}

    std::int64_t microseconds() const { return now_; }
    double seconds() const { return static_cast<double>(now_) / 1e6; }
    /// Whole milliseconds since the start; they wrap after 24 days.
    std::int32_t elapsed() const {
        return static_cast<std::int32_t>(static_cast<std::uint32_t>(now_ / 1000));
    }

    /// Milliseconds since 1970 by the machine's date.
    std::int64_t wallTime() const { return (wallAtStart_ + now_) / 1000; }
    int timeZoneOffset() const { return timeZoneOffset_; }

    /// The player or the network has set the machine's date; elapsed time goes on.
    void setWallTime(std::int64_t milliseconds) { wallAtStart_ = milliseconds * 1000 - now_; }
    void setTimeZoneOffset(int minutes) { timeZoneOffset_ = minutes; }

private:
    friend class Tweener;

    std::int64_t now_ = 0;
    std::int64_t wallAtStart_;
    int timeZoneOffset_;
};

}  // namespace platform
