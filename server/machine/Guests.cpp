/*
 * Decides when a request is served and who pays for it. serve asks wait, charges a fixed price,
 * and does the work at once or by the tweener; work then charges the measured time. Guests without
 * an account pay by address alone, the others by account in the short and the long run and by
 * address together.
 */
#include "server/machine/Guests.h"

#include <algorithm>

#include "platform/tween/Tweener.h"

namespace server {

namespace {

// Matches send their messages in bursts, which must not wait.
constexpr double CREDIT_SECONDS = 0.5;
constexpr double LONGEST_WAIT = 60;

// A session begins with more than it goes on with.
constexpr double LONG_CREDIT_SECONDS = 2;
constexpr double SHARE_IN_THE_LONG_RUN = 0.2;

// All at one address have as much as a tenth of them could want alone.
constexpr double SHARE_OF_A_HOME = 0.1;

constexpr double SECONDS_A_REQUEST = 0.002;
constexpr double LONGEST_WAIT_FOR_A_REPLY = 10;

constexpr double SECONDS_TO_COME_IN = 0.02;
constexpr double SECONDS_AN_ACCOUNT = 300;

constexpr double LATELY = 7 * 24 * 3600;

std::string visitOf(const Guest& guest) { return guest.address + " " + guest.account; }

}  // namespace

Guests::Guests(const Machine& machine, int people)
    : machine_(machine),
      strangers_(machine.clock, people * SECONDS_TO_COME_IN, LONGEST_WAIT),
      players_(machine.clock, CREDIT_SECONDS, LONGEST_WAIT),
      habits_(machine.clock, LONG_CREDIT_SECONDS / SHARE_IN_THE_LONG_RUN, LONGEST_WAIT),
      homes_(machine.clock, CREDIT_SECONDS, LONGEST_WAIT),
      shareOfAHome_(std::max(1.0, people * SHARE_OF_A_HOME)),
      newcomers_(machine.clock, people * SECONDS_AN_ACCOUNT, SECONDS_AN_ACCOUNT),
      visits_(machine.clock, 0, LATELY) {}

void Guests::charge(const Guest& guest, double seconds) {
    if (guest.account.empty()) return strangers_.charge(guest.address, seconds);
    players_.charge(guest.account, seconds);
    // A second counts as 5 here, against a credit of 2 / 0.2 = 10: two seconds are free at once,
    // and after that 0.2 in each second.
    habits_.charge(guest.account, seconds / SHARE_IN_THE_LONG_RUN);
    // With 50 people the share is 5, so a second of one player weighs 0.2 on the address.
    homes_.charge(guest.address, seconds / shareOfAHome_);
}

double Guests::wait(const Guest& guest) const {
    if (guest.account.empty()) return strangers_.wait(guest.address);
    const double own = players_.wait(guest.account);
    const bool wantsMuch = habits_.wait(guest.account) > 0;
    return wantsMuch ? std::max(own, homes_.wait(guest.address)) : own;
}

bool Guests::serve(const Guest& guest, const std::function<void()>& work) {
    // Without credit and with LATELY as the longest wait, each visit sets the end to a week from
    // now, and visits don't add up.
    if (!guest.account.empty()) visits_.charge(visitOf(guest), LATELY);
    const double wait = this->wait(guest);
    if (wait > LONGEST_WAIT_FOR_A_REPLY) return false;
    // Paid before the work is done, so that requests sent meanwhile queue up behind this one.
    charge(guest, SECONDS_A_REQUEST);
    if (wait == 0) {
        this->work(guest, work);
    } else {
        machine_.tweener.after(wait, life_, [this, guest, work] { this->work(guest, work); });
    }
    return true;
}

void Guests::work(const Guest& guest, const std::function<void()>& work) {
    const double before = machine_.worked();
    work();
    // Work of 0.01 seconds costs 0.1.
    charge(guest, SECONDS_PER_WORK * (machine_.worked() - before));
}

bool Guests::welcome(const std::string& address) {
    if (newcomers_.wait(address) > 0) return false;
    // Only a success is charged, so asking again too early doesn't make the wait longer.
    newcomers_.charge(address, SECONDS_AN_ACCOUNT);
    return true;
}

bool Guests::isAtHome(const Guest& guest) const { return visits_.wait(visitOf(guest)) > 0; }

}  // namespace server
