#pragma once

#include <string>

namespace quill {

/// The screen that waits until the player has logged in or secured the account; empty: none.
struct UserLoginPendingState {
    std::string pendingState;
};

}  // namespace quill
