#include "client/views/board/UnitMoveTilesFeedback.h"

#include "client/core/board/GameWorldLayers.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(UnitMoveTilesFeedback)

UnitMoveTilesFeedback::UnitMoveTilesFeedback()
    : BaseTileFeedback({"feedbackTilemove", 0x6ABEFA, 0.7, GameWorldLayers::TILES}) {}

void UnitMoveTilesFeedback::postConstruct() {
    listen(PathingEvent::SHOW_MOVE_PATHS, &UnitMoveTilesFeedback::onShow);
    listen(PathingEvent::HIDE_MOVE_PATHS, &UnitMoveTilesFeedback::onHide);
    listen(PathingEvent::UPDATE_MOVE_PATHS, &UnitMoveTilesFeedback::update);
    listen(CombatObjectEvent::DEATH_STATE_UPDATED, &UnitMoveTilesFeedback::update);
}

void UnitMoveTilesFeedback::onShow(const Piece& unit) {
    cache_->instance = unit;
    update();
}

void UnitMoveTilesFeedback::onHide() {
    cache_->instance = nullptr;
    update();
}

void UnitMoveTilesFeedback::update() {
    const Piece& unit = cache_->instance;
    const bool canMove = authorizer_->canMove(unit);
    cache_->movementMap = canMove ? pathing_->getValidMovement(unit) : PathingNodeMap2D();
    BooleanMap2D reachable;
    for (const Tile tile : cache_->movementMap.getTiles()) {
        reachable.setFast(true, tile.x, tile.y);
    }
    show(reachable);
}

}  // namespace quill
