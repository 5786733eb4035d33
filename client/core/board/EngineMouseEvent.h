#pragma once

#include "platform/data/Geometry.h"
#include "platform/events/Event.h"
#include "rules/state/map/Tile.h"

namespace quill {

/// Where the pointer is.
struct BoardPointer {
    /// In place of a tile: the mouse is over something that covers the board.
    static constexpr Tile COVERED{-1, -1};

    platform::Point stage;
    /// As it is drawn; it may lie off the board. GetTileDisplayPoint::flipTile() gives the tile of
    /// the match.
    Tile tile;
};

namespace EngineMouseEvent {
// Of a touch that begins on the board.
inline constexpr platform::Event<BoardPointer> MOUSE_DOWN{"EngineMouseEvent.MOUSE_DOWN"};
/// It has not travelled; comes before MOUSE_UP. Nobody listens at present.
inline constexpr platform::Event<BoardPointer> CLICK{"EngineMouseEvent.CLICK"};
inline constexpr platform::Event<BoardPointer> MOUSE_UP{"EngineMouseEvent.MOUSE_UP"};
// Anywhere on the stage.
inline constexpr platform::Event<BoardPointer> MOUSE_MOVE{"EngineMouseEvent.MOUSE_MOVE"};
inline constexpr platform::Event<BoardPointer> MOUSE_UP_STAGE{"EngineMouseEvent.MOUSE_UP_STAGE"};
/// Not on what covers the board.
inline constexpr platform::Event<BoardPointer> RIGHT_CLICK_STAGE{
    "EngineMouseEvent.RIGHT_CLICK_STAGE"};
}  // namespace EngineMouseEvent

}  // namespace quill
