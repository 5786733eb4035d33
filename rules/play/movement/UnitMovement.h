#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/play/movement/UnitMovingTracker.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ActivateEventSpells;
class AttributeProvider;
class CombatActionModel;
class CombatAnimator;
class CurrentPlayer;
class EffectsManager;
class EffectsProvider;
class FacingUpdate;
class FigureMotion;
class MapObjectIndex;
class MatchModel;
class NuxModel;
class Pathing;
class ValidPositionStrategy;

/// Moves pieces: walks with all that happens on the way, slides and forced walks.
class UnitMovement : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<MovementAction> action);
    /// False for an invalid move, which changes nothing.
    Chain<bool> executeFromMoveAndAttack(std::shared_ptr<MoveAndAttackAction> action);
    /// Shows a move that the caller has already made. `done` comes when the figure has arrived.
    void slide(const Piece& piece, Tile tile, Done done = {});
    /// Walks the figure of a piece along a path at whose end the caller has already put the piece.
    Chain<> forceMove(Piece piece, TileList path, Tile from, double speed);
    /// Turns a unit toward a tile, or away from it.
    void movementFacing(const Piece& piece, Tile tile, std::optional<Tile> from = {},
                        bool invert = false);

private:
    using WalkPtr = UnitMovingTracker::WalkPtr;
    enum class WalkEnd { INVALID, ARRIVED, INTERRUPTED };

    Chain<WalkEnd> walk(std::shared_ptr<PathAction> action, std::string unitId);
    /// What is left to walk; nothing when the move is invalid.
    TileList checkPath(const Piece& unit, const PathAction& action) const;
    void depart(const Piece& unit, Tile destination);
    bool isBlocked(const Piece& unit, Tile tile, bool isLast) const;
    Chain<> stepOn(WalkPtr walk, Tile tile);
    Chain<> castOnMove(Piece unit);
    /// Back to where the unit can stay. `walked` are the tiles from its start to where it is.
    Chain<> retreat(WalkPtr walk, TileList walked);
    void settle(const Piece& unit, Tile destination);
    void endWalk(const Piece& unit, bool wasInterrupted);
    void tellOfEnd(const Piece& piece, bool wasInterrupted, bool wasKnockback);

    Inject<ActivateEventSpells> casts_;
    Inject<AttributeProvider> attributes_;
    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<CurrentPlayer> player_;
    Inject<EffectsManager> manager_;
    Inject<EffectsProvider> effects_;
    Inject<FacingUpdate> facing_;
    Inject<FigureMotion> figures_;
    Inject<MapObjectIndex> index_;
    Inject<MatchModel> match_;
    Inject<NuxModel> tutorial_;
    Inject<Pathing> pathing_;
    Inject<UnitMovingTracker> tracker_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill
