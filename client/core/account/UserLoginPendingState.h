#pragma once

#include <functional>
#include <string>

namespace quill {

/// What waits until the player has logged in, taken a name or secured the account.
struct UserLoginPendingState {
    std::string pendingState;    // a screen; empty: none
    std::function<void()> wish;  // what they wanted a name for, where they are
};

}  // namespace quill
