#pragma once

#include "server/api/ApiCall.h"
#include "server/machine/Allowance.h"
#include "server/machine/Machine.h"
#include "server/machine/Workers.h"

namespace server {

class Guests;

/// Tries the passwords that players type. Whoever guesses them is slowed down, and at their address
/// nobody else who plays there and whose account they leave alone.
class PasswordCheck {
public:
    /// The workers do nothing else, so that no match waits for a crowd that logs in.
    PasswordCheck(const Machine& machine, const Guests& guests, int threads);

    /// Lets another thread work, then goes on with what it has found, which is true when the
    /// password was right for the account.
    template <class Work, class Next>
    void attempt(const Call& call, const std::string& account, Work work, Next next) {
        whenAllowed(call, account, [this, call, account, work, next] {
            call->afterwards(workers, work, [this, call, account, next](const auto& found) {
                if (bool(found)) charge(*call, account, -1);
                next(found);
            });
        });
    }

    /// For device passwords, which nobody can guess, and for new accounts.
    Workers workers;

private:
    void whenAllowed(const Call& call, const std::string& account, std::function<void()> next);
    void charge(const ApiCall& call, const std::string& account, double guesses);

    const Machine& machine_;
    const Guests& guests_;
    Allowance guesses_;     // by address and account
    Allowance allGuesses_;  // by address; who mistypes at home doesn't wait for it
    Allowance slips_;       // by address and account
    platform::Lifetime life_;
};

}  // namespace server
