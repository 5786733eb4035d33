#pragma once

#include <functional>

#include "server/accounts/Accounts.h"
#include "server/api/ApiCall.h"

namespace server {

class Api;
class PasswordCheck;

/// The steps by which a player makes an account their own: a name and an e-mail address.
class AccountSteps {
public:
    AccountSteps(Api& api, Accounts& accounts, PasswordCheck& passwords, spdlog::logger& log);

private:
    void checkUsername(const Call& call);
    void checkEmail(const Call& call);
    void addUsername(const Call& call);
    void addEmail(const Call& call);

    /// Goes on with the account that the request is about, once it has proved that it may change
    /// it.
    void prove(const Call& call, std::function<void(const std::string& id)> next);

    Accounts& accounts_;
    PasswordCheck& passwords_;
    spdlog::logger& log_;
};

}  // namespace server
