#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "server/accounts/Accounts.h"
#include "server/accounts/Password.h"
#include "server/api/ApiCall.h"

namespace server {

class Api;
class Guests;
class PasswordCheck;
class Tokens;

/// Lets players in, by every method of "submitAuthV2", and gives them a token.
class Login {
public:
    Login(Api& api, Accounts& accounts, Tokens& tokens, Guests& guests, PasswordCheck& passwords,
          PasswordCost cost, spdlog::logger& log);

private:
    void submit(const Call& call);
    void byDevice(const Call& call);
    void byPassword(const Call& call);
    void createAccount(const Call& call);
    void addPassword(const Call& call);

    /// Goes on with the hash, if somebody there may have a new account.
    void hashForNewcomer(const Call& call, const std::string& password,
                         std::function<void(const std::string& hash)> next);
    void createDeviceAccount(const Call& call, const std::string& devicePassword);
    void check(const Call& call, const Account& account, const std::string& password,
               std::string_view refusal);
    void welcome(const Call& call, const Account& account, bool isNew);
    void refuse(const Call& call, std::string_view reason);

    Accounts& accounts_;
    Tokens& tokens_;
    Guests& guests_;
    PasswordCheck& passwords_;
    PasswordCost cost_;
    spdlog::logger& log_;
};

}  // namespace server
