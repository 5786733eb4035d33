#pragma once

#include <cstdint>
#include <string_view>

namespace client {

/// Whether a tile can hold a piece.
class ValidPositionStrategy {
public:
    bool inBounds(std::int32_t x, std::int32_t y) const;
    /// Whether the player may not enter the tile.
    bool isEnemySpawn(std::int32_t x, std::int32_t y, std::string_view userId) const;
    bool isValid(std::int32_t x, std::int32_t y, std::string_view owner) const;
    /// As the player sees it: hidden enemies leave a tile free.
    bool isAppearsValidIgnoringStealth(std::int32_t x, std::int32_t y,
                                       std::string_view owner) const;
};

}  // namespace client
