#pragma once

#include <cstdint>
#include <optional>

namespace platform {
class Clock;
}

namespace server {

/// How long the turn that is under way may still take.
class TurnClock {
public:
    /// Where nobody is hurried, a turn may take all day.
    TurnClock(const platform::Clock& clock, bool isHurried)
        : clock_(clock), isHurried_(isHurried) {}

    bool isHurried() const { return isHurried_; }
    void start();
    /// The player has yet to see what happened meanwhile.
    void wait(double seconds) { endsAt_ += seconds; }
    /// No time passes until it goes on.
    void rest() { restsSince_ = now(); }
    void goOn();
    bool isResting() const { return restsSince_.has_value(); }
    /// At least 1, as clients count it.
    std::int32_t secondsLeft() const;
    /// In seconds; negative while there is time.
    double overdue() const;

private:
    double now() const;

    const platform::Clock& clock_;
    bool isHurried_;
    double endsAt_ = 0;
    std::optional<double> restsSince_;
};

}  // namespace server
