#pragma once

#include <string>

#include "core/user/auth/AccountStep.h"

namespace client {

/// Gives the current account an e-mail address.
class AddEmail : public AccountStep {
public:
    void execute(const std::string& email, Callback callback);
};

}  // namespace client
