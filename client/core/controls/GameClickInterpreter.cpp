#include "client/core/controls/GameClickInterpreter.h"

#include "client/core/controls/CombatObjectClickStrategy.h"
#include "client/core/controls/GroundClickStrategy.h"
#include "client/core/controls/LessonLocks.h"
#include "client/core/controls/PointedTiles.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(GameClickInterpreter)

Piece GameClickInterpreter::instanceFromTilePt(Tile tile) const {
    const Piece piece = index_->getOccupant(tile.x, tile.y);
    return piece && !stealth_->isHiddenUnit(piece) ? piece : nullptr;
}

Piece GameClickInterpreter::touchableAt(Tile tile) const {
    const Piece piece = instanceFromTilePt(tile);
    return piece && lesson_->forbidControls(piece) ? nullptr : piece;
}

Piece GameClickInterpreter::enemyAt(Tile tile) const {
    const Piece piece = touchableAt(tile);
    return piece && piece->owner() != player_->id() ? piece : nullptr;
}

BoardCommands GameClickInterpreter::tap(Tile tile) const {
    const Piece piece = touchableAt(tile);
    return piece ? pieceTaps_->getTapEvents(piece) : groundTaps_->getEvents(tile);
}

Tile GameClickInterpreter::tileBelow(const BoardPointer& pointer) const {
    return pointed_->get(pointer).front();
}

Tile GameClickInterpreter::meantBy(const BoardPointer& pointer) const {
    const TileList tiles = pointed_->get(pointer);
    const Tile tower = tiles.back();
    if (!touchableAt(tiles.front()) && isEnemyCastle(tower) && offers(tower)) return tower;
    return PointedTiles::choose(tiles, [this](Tile tile) { return offers(tile); });
}

Piece GameClickInterpreter::figureAt(const BoardPointer& pointer) const {
    return touchableAt(pointed_->get(pointer).back());
}

bool GameClickInterpreter::offers(Tile tile) const {
    const Piece piece = touchableAt(tile);
    // An own piece can be selected at any time, and without a selection everybody shows something.
    if (piece && (!choice_->actor() || piece->owner() == player_->id())) return true;
    return holdsAction(tap(tile)) ||
           holdsAction(piece ? pieceTaps_->getDragEvents(piece) : groundTaps_->getDragEvents(tile));
}

bool GameClickInterpreter::isEnemyCastle(Tile tile) const {
    const Piece piece = enemyAt(tile);
    return piece && piece == castles_->findByOwner(piece->owner());
}

}  // namespace quill
