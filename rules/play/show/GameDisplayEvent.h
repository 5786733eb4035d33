/*
 * Names the events for the end of a movement, the reticule and the threatened tiles, with the data
 * that each carries: a MovementEnd, a piece or nothing.
 */
#pragma once

#include "platform/events/Event.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

struct MovementEnd {
    Piece instance;
    bool wasInterrupted = false;
    bool wasKnockback = false;
};

namespace GameDisplayEvent {
inline constexpr platform::Event<MovementEnd> MOVEMENT_COMPLETE{
    "GameDisplayEvent.MOVEMENT_COMPLETE"};
inline constexpr platform::Event<Piece> SHOW_RETICULE{"GameDisplayEvent.SHOW_RETICULE"};
inline constexpr platform::Event<Piece> HIDE_RETICULE{"GameDisplayEvent.HIDE_RETICULE"};
/// The tiles that the piece threatens in its next turn.
inline constexpr platform::Event<Piece> SHOW_ATTACK_TILES{"GameDisplayEvent.SHOW_ATTACK_TILES"};
// Carries no piece, so a listener can't tell from it whose tiles are shown.
inline constexpr platform::Event<> ATTACK_TILES_SHOWN{"enemyAttackTilesShown"};
inline constexpr platform::Event<> HIDE_ATTACK_TILES{"GameDisplayEvent.HIDE_ATTACK_TILES"};
}  // namespace GameDisplayEvent

}  // namespace quill
