#include "client/views/board/UnitMoveAttackTilesFeedback.h"

#include "client/core/board/GameWorldLayers.h"
#include "client/core/controls/TargetReticuleStrategy.h"
#include "rules/play/show/PlayerGameControlsEvent.h"

namespace quill {

INJECTABLE(UnitMoveAttackTilesFeedback)

UnitMoveAttackTilesFeedback::UnitMoveAttackTilesFeedback()
    : BaseTileFeedback({"feedbackTileMoveAtt", 0xFE2E2E, 0.35, GameWorldLayers::TILES}) {}

void UnitMoveAttackTilesFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::SHOW_TARGETS, &UnitMoveAttackTilesFeedback::update);
}

void UnitMoveAttackTilesFeedback::update() { show(targets_->getTileDisplay()); }

}  // namespace quill
