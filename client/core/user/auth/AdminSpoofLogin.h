#pragma once

#include <string>

#include "core/user/auth/AccountStep.h"

namespace client {

/// Logs an administrator in to a player's account.
class AdminSpoofLogin : public AccountStep {
public:
    void execute(const std::string& name, Callback callback);
};

}  // namespace client
