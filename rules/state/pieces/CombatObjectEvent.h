#pragma once

#include <optional>

#include "platform/events/Event.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

struct PiecePosition {
    Piece instance;
    std::optional<Tile> previous;  // where it was counted before, if the sender knows
};

namespace CombatObjectEvent {
/// Something about the piece changed, but not its tile.
inline constexpr platform::Event<Piece> UPDATE{"CombatObjectEvent.UPDATE"};
/// The piece is shown as dead from now on.
inline constexpr platform::Event<Piece> DEATH_STATE_UPDATED{
    "CombatObjectEvent.DEATH_STATE_UPDATED"};
/// Health or armour changed.
inline constexpr platform::Event<Piece> HEALTH_DISPLAY_UPDATE{
    "CombatObjectEvent.HEALTH_DISPLAY_UPDATE"};
/// Attack values may have changed: those of the piece, or without one those of all.
inline constexpr platform::Event<Piece> ATTACK_UPDATED{"CombatObjectEvent.ATTACK_UPDATED"};
/// The piece's tile or destination changed.
inline constexpr platform::Event<PiecePosition> POSITION_UPDATED{
    "CombatObjectEvent.POSITION_UPDATED"};
}  // namespace CombatObjectEvent

/// The board is to be read anew from the match.
inline constexpr platform::Event<> FAST_COPY_MATCH_UPDATE{"fastCopyMatchUpdate"};

}  // namespace quill
