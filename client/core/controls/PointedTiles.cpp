#include "client/core/controls/PointedTiles.h"

#include <cmath>

#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/GameObject.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/controls/GameClickInterpreter.h"
#include "client/framework/display/UIScaling.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(PointedTiles)

TileList PointedTiles::get(const BoardPointer& pointer) const {
    TileList tiles{points_->flipTile(pointer.tile)};
    if (pointer.tile == BoardPointer::COVERED || !match_->current()) return tiles;
    const Piece piece = pieceAt(pointer.stage);
    if (piece && piece->tile() != tiles.front()) tiles.push_back(piece->tile());
    return tiles;
}

Piece PointedTiles::getPiece(const BoardPointer& pointer) const {
    const auto pieceOn = [this](Tile tile) { return pieces_->instanceFromTilePt(tile); };
    return pieceOn(choose(get(pointer), pieceOn));
}

Piece PointedTiles::pieceAt(platform::Point stage) const {
    constexpr double HALF_BODY = 42;  // design points; who points at a sword means nobody
    double nearest = HALF_BODY * scaling_->scaleX();
    Piece found;
    for (const Piece& piece : match_->getCombatObjects()) {
        const auto figure = objects_->find(piece->id());
        if (!figure || !figure->isSeenAt(stage)) continue;
        const double aside = std::abs(world_->getScreenPoint(figure->point()).x - stage.x);
        if (aside >= nearest) continue;
        nearest = aside;
        found = piece;
    }
    return found;
}

}  // namespace quill
