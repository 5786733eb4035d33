#include "server/accounts/PasswordCheck.h"

#include <algorithm>

#include "platform/tween/Tweener.h"

namespace server {

namespace {

// Ten wrong passwords are free for each account, then there are ten a minute; at one address ten
// times as many for all accounts together.
constexpr double SECONDS_PER_GUESS = 6;
constexpr double SECONDS_PER_GUESS_OF_ALL = 0.6;
constexpr double FREE_SECONDS = 60;
constexpr double LONGEST_WAIT = 12;

// As much as is done for one address before its clients lose their patience.
constexpr std::size_t LONGEST_QUEUE = 100;

}  // namespace

PasswordCheck::PasswordCheck(const Machine& machine, int threads)
    : workers(machine.network, threads, LONGEST_QUEUE),
      machine_(machine),
      guesses_(machine.clock, FREE_SECONDS, LONGEST_WAIT),
      allGuesses_(machine.clock, FREE_SECONDS, LONGEST_WAIT) {}

void PasswordCheck::whenAllowed(const Call& call, const std::string& account,
                                std::function<void()> next) {
    const double wait =
        std::max(guesses_.wait(call->address() + " " + account), allGuesses_.wait(call->address()));
    if (wait + SECONDS_PER_GUESS > LONGEST_WAIT) return call->refuse(503, "busy");
    // Before it is known to be wrong, or many guesses at once would be free.
    charge(*call, account, 1);
    if (wait == 0) return next();
    machine_.tweener.after(wait, life_, [call, next] { call->attempt(next); });
}

void PasswordCheck::charge(const ApiCall& call, const std::string& account, double guesses) {
    guesses_.charge(call.address() + " " + account, guesses * SECONDS_PER_GUESS);
    allGuesses_.charge(call.address(), guesses * SECONDS_PER_GUESS_OF_ALL);
}

}  // namespace server
