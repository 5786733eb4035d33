#pragma once

#include <string>

#include "client/core/account/AccountStep.h"

namespace quill {

/// Logs an administrator in to a player's account.
class AdminSpoofLogin : public AccountStep {
public:
    void execute(const std::string& name, Callback callback);
};

}  // namespace quill
