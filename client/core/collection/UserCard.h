#pragma once

#include <cstdint>
#include <string>

namespace quill {

/// So many copies of a card. Its foil twin is a card of its own.
struct UserCard {
    std::string name;
    std::int32_t quantity = 0;

    bool operator==(const UserCard&) const = default;
};

}  // namespace quill
