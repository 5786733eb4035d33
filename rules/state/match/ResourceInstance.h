#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// The purse of a player.
class ResourceInstance : public ServerLoaded {
public:
    std::string id;  // the server's; no rule asks
    std::int32_t amount = 0;
    std::int32_t treasure = 0;  // owed to the player, paid out after an action
    std::string owner;

protected:
    void fields(Fields& field) override {
        field("_id", id);
        field("amount", amount);
        field("treasure", treasure);
        field("owner", owner);
    }
};

}  // namespace quill
