#pragma once

#include <array>
#include <cstdint>

namespace quill {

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

    /// Calls the function with x and y of each set tile, by x, then by y.
    template <class Function>
    void forEachTrue(Function function) const {
        for (std::int32_t x = offsetX; x < offsetX + width; ++x) {
            for (std::int32_t y = offsetY; y < offsetY + height; ++y) {
                if (getFast(x, y)) function(x, y);
            }
        }
    }
    void setAll(bool value) { flags_.fill(value); }
    void clear() { flags_.fill(false); }
    bool hasAnyActive() const;
    std::size_t count() const;

private:
    static constexpr std::size_t index(std::int32_t x, std::int32_t y) {
        return static_cast<std::size_t>((x - offsetX) * height + (y - offsetY));
    }

    std::array<bool, width * height> flags_{};
};

}  // namespace quill
