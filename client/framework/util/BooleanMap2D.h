#pragma once

#include <array>
#include <cstdint>
#include <vector>

namespace client {

/// One flag for each tile of the board, in board coordinates: x 12 to 20, y 10 to 14.
class BooleanMap2D {
public:
    static constexpr std::int32_t width = 9;
    static constexpr std::int32_t height = 5;
    static constexpr std::int32_t offsetX = 12;
    static constexpr std::int32_t offsetY = 10;

    static constexpr bool isValid(std::int32_t x, std::int32_t y) {
        return x >= offsetX && x < offsetX + width && y >= offsetY && y < offsetY + height;
    }

    void setIfValid(bool value, std::int32_t x, std::int32_t y) {
        if (isValid(x, y)) setFast(value, x, y);
    }
    /// For tiles of the board only.
    void setFast(bool value, std::int32_t x, std::int32_t y) { flags_[index(x, y)] = value; }
    bool getFast(std::int32_t x, std::int32_t y) const { return flags_[index(x, y)]; }

    /// Lists the set tiles, by x, then by y.
    void fillTruePoints(std::vector<std::int32_t>& xList, std::vector<std::int32_t>& yList) const;
    void clear() { flags_.fill(false); }
    bool hasAnyActive() const;
    std::size_t count() const;

private:
    static constexpr std::size_t index(std::int32_t x, std::int32_t y) {
        return static_cast<std::size_t>((x - offsetX) * height + (y - offsetY));
    }

    std::array<bool, width * height> flags_{};
};

}  // namespace client
