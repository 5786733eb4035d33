#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace quill {

/// A friend of the player here.
struct Friend {
    std::string id;  // of their account
    std::string name;
    std::int32_t rank = 0;  // 0: none
    std::int32_t points = 0;
    bool online = false;
    std::int32_t unreadMessages = 0;  // filled in for the list on screen
};

/// All who hold a friend hold the same record.
using FriendPtr = std::shared_ptr<Friend>;

}  // namespace quill
