#pragma once

#include <optional>

#include "base/BusListener.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ChangeHealth;
class CombatObjectDeathDisplay;
class MapObjectIndex;
class MatchModel;
class UnitMovement;
class ValidPositionStrategy;

/// Frees the tile of a new piece from an enemy that its player couldn't see.
class ShoveStealthUnitsAside : public BusListener {
public:
    void execute(Tile tile);

private:
    /// The nearest free tile of the row, on the side of the piece's owner if there is one.
    std::optional<Tile> findPlace(const Piece& piece) const;
    void kill(const Piece& piece);

    Inject<ChangeHealth> health_;
    Inject<CombatObjectDeathDisplay> deaths_;
    Inject<MapObjectIndex> index_;
    Inject<MatchModel> match_;
    Inject<UnitMovement> movement_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill
