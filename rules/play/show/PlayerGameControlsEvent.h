#pragma once

#include <string>

#include "platform/events/Event.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

struct GameError {
    std::string error;  // for the player
    Piece target;       // over which it floats, if any
};

/// Words in the middle of the screen.
struct CenterFlyup {
    std::string text;
    std::string style;  // "exciting", "fade" or "intro"
};
inline constexpr platform::Event<CenterFlyup> CENTER_FLYUP{"centerFlyup"};

namespace PlayerGameControlsEvent {
inline constexpr platform::Event<GameError> ERROR{"PlayerGameControlsEvent.ERROR"};
/// Another piece is selected; SELECTION_CHANGED also comes when none is.
inline constexpr platform::Event<> SELECTED{"PlayerGameControlsEvent.SELECTED"};
inline constexpr platform::Event<> SELECTION_CHANGED{"PlayerGameControlsEvent.SELECTION_CHANGED"};
/// The player has chosen this piece, or none any more.
inline constexpr platform::Event<Piece> DID_MANUAL_SELECT{
    "PlayerGameControlsEvent.DID_MANUAL_SELECT"};
/// Nothing is selected any more, be it piece or card.
inline constexpr platform::Event<> DESELECT{"PlayerGameControlsEvent.DESELECT"};
/// The marks on the board are to follow what is dragged, selected or held.
inline constexpr platform::Event<> SHOW_TARGETS{"PlayerGameControlsEvent.SHOW_TARGETS"};
/// A card was dropped on a tile where it can't be played.
inline constexpr platform::Event<Tile> DROP_REFUSED{"PlayerGameControlsEvent.DROP_REFUSED"};
}  // namespace PlayerGameControlsEvent

}  // namespace quill
