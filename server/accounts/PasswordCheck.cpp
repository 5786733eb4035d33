#include "server/accounts/PasswordCheck.h"

#include <algorithm>

#include "platform/tween/Tweener.h"
#include "server/machine/Guests.h"

namespace server {

namespace {

// Ten wrong passwords are free for each account, then there are ten a minute; at one address ten
// times as many for all accounts together.
constexpr double SECONDS_PER_GUESS = 6;
constexpr double SECONDS_PER_GUESS_OF_ALL = 0.6;
constexpr double FREE_SECONDS = 60;
constexpr double LONGEST_WAIT = 12;

// Three wrong ones an hour are slips of whoever owns the account.
constexpr double SECONDS_PER_SLIP = 1200;
constexpr double FREE_SLIPS = 2 * SECONDS_PER_SLIP;

// As much as is done for one address before its clients lose their patience.
constexpr std::size_t LONGEST_QUEUE = 100;

}  // namespace

PasswordCheck::PasswordCheck(const Machine& machine, const Guests& guests, int threads)
    : workers(machine.network, threads, LONGEST_QUEUE),
      machine_(machine),
      guests_(guests),
      guesses_(machine.clock, FREE_SECONDS, LONGEST_WAIT),
      allGuesses_(machine.clock, FREE_SECONDS, LONGEST_WAIT),
      slips_(machine.clock, FREE_SLIPS, SECONDS_PER_SLIP) {}

void PasswordCheck::whenAllowed(const Call& call, const std::string& account,
                                std::function<void()> next) {
    const std::string target = call->address() + " " + account;
    double wait = guesses_.wait(target);
    const bool isSlip = guests_.isAtHome({call->address(), account}) && slips_.wait(target) == 0;
    if (!isSlip) wait = std::max(wait, allGuesses_.wait(call->address()));
    if (wait + SECONDS_PER_GUESS > LONGEST_WAIT) return call->refuse(503, "busy");
    // Before it is known to be wrong, or many guesses at once would be free.
    charge(*call, account, 1);
    if (wait == 0) return next();
    machine_.tweener.after(wait, life_, [call, next] { call->attempt(next); });
}

void PasswordCheck::charge(const ApiCall& call, const std::string& account, double guesses) {
    const std::string target = call.address() + " " + account;
    guesses_.charge(target, guesses * SECONDS_PER_GUESS);
    slips_.charge(target, guesses * SECONDS_PER_SLIP);
    allGuesses_.charge(call.address(), guesses * SECONDS_PER_GUESS_OF_ALL);
}

}  // namespace server
