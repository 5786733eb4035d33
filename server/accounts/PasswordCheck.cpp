#include "server/accounts/PasswordCheck.h"

#include "platform/tween/Tweener.h"

namespace server {

namespace {

// Ten wrong passwords are free, then there are ten a minute.
constexpr double SECONDS_PER_GUESS = 6;
constexpr double FREE_SECONDS = 60;
constexpr double LONGEST_WAIT = 12;

// As much as is done for one address before its clients lose their patience.
constexpr std::size_t LONGEST_QUEUE = 100;

}  // namespace

PasswordCheck::PasswordCheck(const Machine& machine, int threads)
    : workers(machine.network, threads, LONGEST_QUEUE),
      machine_(machine),
      guesses_(machine.clock, FREE_SECONDS, LONGEST_WAIT) {}

void PasswordCheck::whenAllowed(const Call& call, std::function<void()> next) {
    const double wait = guesses_.wait(call->address());
    if (wait + SECONDS_PER_GUESS > LONGEST_WAIT) return call->refuse(503, "busy");
    // Before it is known to be wrong, or many guesses at once would be free.
    guesses_.charge(call->address(), SECONDS_PER_GUESS);
    if (wait == 0) return next();
    machine_.tweener.after(wait, life_, [call, next] { call->attempt(next); });
}

void PasswordCheck::forgive(const ApiCall& call) {
    guesses_.charge(call.address(), -SECONDS_PER_GUESS);
}

}  // namespace server
