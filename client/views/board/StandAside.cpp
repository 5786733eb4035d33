#include "client/views/board/StandAside.h"

#include <utility>

#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/controls/PointedTiles.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(StandAside)

void StandAside::postConstruct() { listen(EngineMouseEvent::MOUSE_MOVE, &StandAside::onMove); }

void StandAside::onMove(const BoardPointer& pointer) {
    if (!platform_->isPC() || !match_->current()) return;
    const Piece piece = pointed_->getPiece(pointer);
    if (std::exchange(piece_, piece) != piece) lookAt(piece);
}

void StandAside::lookAt(const Piece& piece) {
    // The middle of the tile is where bodies are.
    const platform::Point body = piece ? world_->middleOf(piece->tile()) : platform::Point();
    for (const auto& container : display_->getContainers()) {
        const Piece& other = container->piece();
        const auto figure = objects_->find(other->id());
        // Whose arms reach over from beside it may stay.
        const bool isBefore = piece && other->x() == piece->x() && other->y() > piece->y();
        container->setAside(isBefore && figure && figure->isSeenAt(body));
    }
}

}  // namespace quill
