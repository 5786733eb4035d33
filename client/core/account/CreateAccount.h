#pragma once

#include <string>

#include "client/core/account/AccountStep.h"

namespace quill {

/// Makes a new account from a name, an e-mail address and a password, in this order.
class CreateAccount : public AccountStep {
public:
    void checkForNewUser(const std::string& name, Callback callback);
    void checkEmail(const std::string& email, Callback callback);
    /// Also when an earlier one was accepted.
    void skipEmail() { email_.clear(); }
    void addPassword(const std::string& password, Callback callback);

private:
    // As far as the server has accepted them.
    std::string name_;
    std::string email_;
};

}  // namespace quill
