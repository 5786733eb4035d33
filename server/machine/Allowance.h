#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <unordered_map>

namespace platform {
class Clock;
}

namespace server {

/// How much each account or address may ask for. Whoever wants more has to wait until it is paid
/// off, and nobody else does.
class Allowance {
public:
    /// Both in seconds: what may be owed without waiting, and how long anybody waits at most.
    Allowance(const platform::Clock& clock, double credit, double longestWait)
        : clock_(clock), credit_(credit), longestWait_(longestWait) {}

    void charge(const std::string& who, double seconds);
    /// How long they have to wait now, in seconds.
    double wait(const std::string& who) const;

private:
    double now() const;
    void forgetWhoHasPaid();

    const platform::Clock& clock_;
    double credit_;
    double longestWait_;
    /// Until when each had to wait, had they spread their wishes evenly.
    std::unordered_map<std::string, double> paidOffAt_;
    std::size_t manyEntries_ = 1000;
};

/// The address of a peer, without its port; the same for all that somebody can have at home.
std::string addressOf(std::string_view peer);

}  // namespace server
