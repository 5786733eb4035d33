#pragma once

#include <cstdint>
#include <string_view>

namespace client {

/// How much a player may draw.
class DrawCountStrategy {
public:
    /// In whole cards.
    std::int32_t get(std::string_view userId) const;
    /// In points.
    std::int32_t getDrawValue(std::string_view userId) const;
};

}  // namespace client
