#pragma once

#include <string>

#include "client/core/account/AccountStep.h"

namespace quill {

/// Gives the current account a password, by which the player gets it back on any device.
class AddPassword : public AccountStep {
public:
    void execute(const std::string& password, Callback callback);

private:
    void onAccepted(const std::string& password, const wire::AccountReply& account);
    void onRefused(std::string_view result);
};

}  // namespace quill
