#pragma once

#include <memory>

#include "base/ServerLoaded.h"

namespace quill {

/// A friend of the player here, as the server lists them.
class Friend : public ServerLoaded {
public:
    std::string id;  // of their account
    std::string name;
    std::int32_t rank = 0;  // 0: none
    std::int32_t points = 0;
    bool online = false;
    std::int32_t unreadMessages = 0;  // filled in for the list on screen

protected:
    void fields(Fields& field) override {
        field("_id", id);
        field("name", name);
        field("rank", rank);
        field("points_live", points);
        field("online", online);
    }
};

/// All who hold a friend hold the same record.
using FriendPtr = std::shared_ptr<Friend>;

}  // namespace quill
