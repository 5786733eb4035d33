#pragma once

#include <functional>
#include <string>

#include "platform/events/Lifetime.h"
#include "server/machine/Allowance.h"
#include "server/machine/Machine.h"

namespace server {

/// Who asks for something: somebody at an address, and once they are logged in an account.
struct Guest {
    std::string address;
    std::string account = {};
};

/// Shares the server among its guests. Each account has an allowance, and so has each address for
/// those who aren't logged in. All players at one address have another one together, which only
/// those feel who have wanted much for a while: whoever plays is never in need of it, however many
/// accounts somebody beside them makes use of.
class Guests {
public:
    /// So many people may come from one address at once, and have new accounts; more come slowly.
    Guests(const Machine& machine, int people);

    /// What a second of the processor costs: nobody has more than a tenth of it.
    static constexpr double SECONDS_PER_WORK = 10;
    /// Makes the guest wait for what takes long, so that nobody else does.
    void charge(const Guest& guest, double seconds);
    /// How long they have to wait now, in seconds.
    double wait(const Guest& guest) const;

    /// Does what an HTTP request wants when it is the guest's turn, and lets them pay for it. False
    /// when that would be later than clients wait.
    bool serve(const Guest& guest, const std::function<void()>& work);

    /// Whether somebody there may have a new account now.
    bool welcome(const std::string& address);
    /// Whether the account was played there lately.
    bool isAtHome(const Guest& guest) const;

private:
    void work(const Guest& guest, const std::function<void()>& work);

    const Machine& machine_;
    Allowance strangers_;  // by address
    Allowance players_;    // by account
    Allowance habits_;     // the same in the long run
    Allowance homes_;      // of all players at an address
    double shareOfAHome_;
    Allowance newcomers_;
    Allowance visits_;  // by address and account; whoever owes something was there lately
    platform::Lifetime life_;
};

}  // namespace server
