#pragma once

#include <optional>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/play/movement/UnitMovingTracker.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class EffectsProvider;
class FacingUpdate;
class FigureMotion;
class MatchModel;

/// Lets figures follow pieces that others have moved already.
class ForcedMovement : public BusListener {
public:
    /// `done` comes when the figure has arrived.
    void slide(const Piece& piece, Tile tile, Done done = {});
    /// Walks along a path, at whose end the piece is.
    Chain<> forceMove(Piece piece, TileList path, Tile from, double speed);
    /// Turns a unit toward a tile, or away from it.
    void movementFacing(const Piece& piece, Tile tile, std::optional<Tile> from = {},
                        bool invert = false);

protected:
    void endWalk(const Piece& unit, bool wasInterrupted);

    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
    Inject<UnitMovingTracker> tracker_;

private:
    void tellOfEnd(const Piece& piece, bool wasInterrupted, bool wasKnockback);

    Inject<FacingUpdate> facing_;
    Inject<FigureMotion> figures_;
};

}  // namespace quill
