#pragma once

#include <string>

#include "client/core/account/AccountStep.h"

namespace quill {

/// Gives the current account an e-mail address.
class AddEmail : public AccountStep {
public:
    void execute(const std::string& email, Callback callback);
};

}  // namespace quill
