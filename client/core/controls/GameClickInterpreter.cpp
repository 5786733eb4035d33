#include "client/core/controls/GameClickInterpreter.h"

#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/state/match/MapObjectIndex.h"

namespace quill {

INJECTABLE(GameClickInterpreter)

Piece GameClickInterpreter::instanceFromTilePt(Tile tile) const {
    const Piece piece = index_->getOccupant(tile.x, tile.y);
    return piece && !stealth_->isHiddenUnit(piece) ? piece : nullptr;
}

}  // namespace quill
