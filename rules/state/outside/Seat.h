#pragma once

#include <string>

namespace quill {

/// Who plays here: the account on a player's device; without a screen whoever is named.
class Seat {
public:
    virtual ~Seat() = default;

    /// Empty without an account.
    virtual std::string userId() const { return player; }
    virtual std::string userName() const { return {}; }

    std::string player;
};

}  // namespace quill
