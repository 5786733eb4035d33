#include "server/Guests.h"

#include <algorithm>

namespace server {

namespace {

// Matches send their messages in bursts, which must not wait.
constexpr double CREDIT_SECONDS = 0.5;
constexpr double LONGEST_WAIT = 60;
// Whoever comes home to somebody who floods the server still gets in.
constexpr double LONGEST_WAIT_OF_STRANGERS = 2;

// A session begins with more than it goes on with.
constexpr double LONG_CREDIT_SECONDS = 2;
constexpr double SHARE_IN_THE_LONG_RUN = 0.2;

// As much as three have who want all they can get.
constexpr double SHARE_OF_A_HOME = 3;

constexpr double SECONDS_A_NEWCOMER = 300;

}  // namespace

Guests::Guests(const platform::Clock& clock, int newcomers)
    : strangers_(clock, CREDIT_SECONDS, LONGEST_WAIT_OF_STRANGERS),
      players_(clock, CREDIT_SECONDS, LONGEST_WAIT),
      habits_(clock, LONG_CREDIT_SECONDS / SHARE_IN_THE_LONG_RUN, LONGEST_WAIT),
      homes_(clock, CREDIT_SECONDS, LONGEST_WAIT),
      newcomers_(clock, newcomers * SECONDS_A_NEWCOMER, SECONDS_A_NEWCOMER) {}

void Guests::charge(const Guest& guest, double seconds) {
    if (guest.account.empty()) return strangers_.charge(guest.address, seconds);
    players_.charge(guest.account, seconds);
    habits_.charge(guest.account, seconds / SHARE_IN_THE_LONG_RUN);
    homes_.charge(guest.address, seconds / SHARE_OF_A_HOME);
}

double Guests::wait(const Guest& guest) const {
    if (guest.account.empty()) return strangers_.wait(guest.address);
    const double own = players_.wait(guest.account);
    const bool wantsMuch = habits_.wait(guest.account) > 0;
    return wantsMuch ? std::max(own, homes_.wait(guest.address)) : own;
}

bool Guests::welcome(const std::string& address) {
    if (newcomers_.wait(address) > 0) return false;
    newcomers_.charge(address, SECONDS_A_NEWCOMER);
    return true;
}

}  // namespace server
