/*
 * Passes the tiles of the target reticule on to the base class each time SHOW_TARGETS is sent;
 * nothing is kept or checked here, so what is marked depends wholly on getTileDisplay().
 */
#include "views/game/tiles/UnitMoveAttackTilesFeedback.h"

#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/combat/TargetReticuleStrategy.h"
#include "core/game/gameplay/map_objects/assets/GameWorldLayers.h"

namespace client {

INJECTABLE(UnitMoveAttackTilesFeedback)

UnitMoveAttackTilesFeedback::UnitMoveAttackTilesFeedback()
    : BaseTileFeedback({"feedbackTileMoveAtt", 0xFE2E2E, 0.35, GameWorldLayers::TILES}) {}

void UnitMoveAttackTilesFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::SHOW_TARGETS, &UnitMoveAttackTilesFeedback::update);
}

void UnitMoveAttackTilesFeedback::update() { show(targets_->getTileDisplay()); }

}  // namespace client
