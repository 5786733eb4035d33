#pragma once

#include <string_view>

namespace quill {

/// Which screens can be entered without an account, or without one that the player can get back.
class NoAuthStates {
public:
    bool mustHaveUserId(std::string_view state) const;
    bool mustHaveSecureAuth(std::string_view state) const;
};

}  // namespace quill
