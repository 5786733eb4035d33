/*
 * Moves figures on the screen and reports when they are done. A walk goes tile by tile through the
 * tracker and ends in endWalk, while a slide is one motion with a callback. Both finish in
 * tellOfEnd, which sends the movement, piece and path events. No method here sets the piece's
 * tile.
 */
#include "rules/play/movement/ForcedMovement.h"

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/show/FacingUpdate.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

void ForcedMovement::endWalk(const Piece& unit, bool wasInterrupted) {
    tracker_->end(unit);
    tellOfEnd(unit, wasInterrupted, false);
}

void ForcedMovement::tellOfEnd(const Piece& piece, bool wasInterrupted, bool wasKnockback) {
    send(GameDisplayEvent::MOVEMENT_COMPLETE, {piece, wasInterrupted, wasKnockback});
    send(CombatObjectEvent::UPDATE, piece);
    send(PathingEvent::UPDATE_MOVE_PATHS);
    if (effects_->hasFriendlyAura(piece)) send(CombatObjectEvent::ATTACK_UPDATED);
}

Chain<> ForcedMovement::forceMove(Piece piece, TileList path, Tile from, double speed) {
    // The way may begin with the tile the piece comes from, which is no step.
    if (!path.empty() && path.front() == from) path.erase(path.begin());
    const auto walk = tracker_->begin(piece, speed);
    for (const Tile tile : path) {
        movementFacing(piece, tile, from);
        co_await tracker_->step(walk, tile);
    }
    endWalk(piece, false);
}

void ForcedMovement::slide(const Piece& piece, Tile tile, Done done) {
    // The callback holds its own copies of piece and done, since it may run after this method has
    // returned.
    figures_->slide(piece, tile, match_->life().guard([this, piece, done = std::move(done)] {
        tellOfEnd(piece, false, true);
        if (done) done();
    }));
}

void ForcedMovement::movementFacing(const Piece& piece, Tile tile, std::optional<Tile> from,
                                    bool invert) {
    const std::int32_t way = tile.x - from.value_or(piece->tile()).x;
    // From x 3 to x 5 gives 1, or -1 when inverted; a step along y keeps the facing.
    if (way != 0) facing_->update(piece, (way > 0) != invert ? 1 : -1);
}

}  // namespace quill
