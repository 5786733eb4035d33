#pragma once

#include "server/api/ApiCall.h"
#include "server/machine/Allowance.h"
#include "server/machine/Machine.h"
#include "server/machine/Workers.h"

namespace server {

/// Tries the passwords that players type. Whoever guesses them is slowed down, by address.
class PasswordCheck {
public:
    /// The workers do nothing else, so that no match waits for a crowd that logs in.
    PasswordCheck(const Machine& machine, int threads);

    /// Lets another thread work, then goes on with what it has found, which is true when the
    /// password was right.
    template <class Work, class Next>
    void attempt(const Call& call, Work work, Next next) {
        whenAllowed(call, [this, call, work, next] {
            call->afterwards(workers, work, [this, call, next](const auto& found) {
                if (bool(found)) forgive(*call);
                next(found);
            });
        });
    }

    /// For device passwords, which nobody can guess, and for new accounts.
    Workers workers;

private:
    void whenAllowed(const Call& call, std::function<void()> next);
    void forgive(const ApiCall& call);

    const Machine& machine_;
    Allowance guesses_;
    platform::Lifetime life_;
};

}  // namespace server
