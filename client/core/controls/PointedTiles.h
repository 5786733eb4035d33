#pragma once

#include "base/Inject.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class GameClickInterpreter;
class GetTileDisplayPoint;
class MatchModel;
class ObjectView;
class UIScaling;
class WorldDisplay;
struct BoardPointer;

/// Which tiles a player may mean who points at the board: the one below the pointer, and that of
/// the figure which is drawn there and perhaps stands in front of it.
class PointedTiles {
public:
    /// Tiles of the match; at least one.
    TileList get(const BoardPointer& pointer) const;
    /// Whom the player means; null for nobody, and for who hides there.
    Piece getPiece(const BoardPointer& pointer) const;

    /// The figure is meant where the tile itself offers nothing.
    template <class Offers>
    static Tile choose(const TileList& tiles, const Offers& offers) {
        return offers(tiles.front()) ? tiles.front() : tiles.back();
    }

private:
    /// Whose figure is drawn there; null when that is nobody.
    Piece pieceAt(platform::Point stage) const;

    Inject<GameClickInterpreter> pieces_;
    Inject<GetTileDisplayPoint> points_;
    Inject<MatchModel> match_;
    Inject<ObjectView> objects_;
    Inject<UIScaling> scaling_;
    Inject<WorldDisplay> world_;
};

}  // namespace quill
