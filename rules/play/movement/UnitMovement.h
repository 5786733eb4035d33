#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/play/movement/UnitMovingTracker.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatActionModel;
class CombatAnimator;
class CurrentPlayer;
class EffectsManager;
class EffectsProvider;
class ExecuteSpellsFromList;
class FacingUpdate;
class FigureMotion;
class MapObjectIndex;
class MatchModel;
class NuxModel;
class Pathing;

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

/// Moves pieces, and carries out the walks of players with all that happens on the way.
class UnitMovement : public ForcedMovement {
public:
    Chain<ActionEnd> execute(std::shared_ptr<MovementAction> action);
    /// False for an invalid move, which changes nothing.
    Chain<bool> executeFromMoveAndAttack(std::shared_ptr<MoveAndAttackAction> action);

private:
    using WalkPtr = UnitMovingTracker::WalkPtr;
    enum class WalkEnd { INVALID, ARRIVED, INTERRUPTED };

    Chain<WalkEnd> walk(std::shared_ptr<PathAction> action, std::string unitId);
    void depart(const Piece& unit, Tile destination);
    Chain<> stepOn(WalkPtr walk, Tile tile);
    /// Back to where the unit can stay. `walked` are the tiles from its start to where it is.
    Chain<> retreat(WalkPtr walk, TileList walked);
    void settle(const Piece& unit, Tile destination);

    Inject<ExecuteSpellsFromList> casts_;
    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<CurrentPlayer> player_;
    Inject<EffectsManager> manager_;
    Inject<MapObjectIndex> index_;
    Inject<NuxModel> tutorial_;
    Inject<Pathing> pathing_;
};

}  // namespace quill
