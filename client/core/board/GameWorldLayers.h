#pragma once

#include <cstdint>

namespace quill {

/// The layers of the board, from back to front.
namespace GameWorldLayers {
inline constexpr std::int32_t TILES = 1;
inline constexpr std::int32_t TILES_OVER = 2;  // the tiles under the pointer
inline constexpr std::int32_t SHADOWS = 3;
inline constexpr std::int32_t SPINNERS = 4;  // the rings under pieces
inline constexpr std::int32_t AURAS_BEHIND = 5;
inline constexpr std::int32_t UNITS_AND_BUILDINGS = 6;
inline constexpr std::int32_t AURAS = 7;
inline constexpr std::int32_t COMBAT_ANIMATION = 8;
inline constexpr std::int32_t FEEDBACK = 9;
inline constexpr std::int32_t TARGETTING = 10;
}  // namespace GameWorldLayers

}  // namespace quill
