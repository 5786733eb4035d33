#include "views/game/tiles/UnitEnemyRangeFeedback.h"

#include "core/game/gameplay/combat/AttackTargetStrategy.h"
#include "core/game/gameplay/map_objects/GameDisplayEvent.h"
#include "core/game/gameplay/map_objects/assets/GameWorldLayers.h"

namespace client {

INJECTABLE(UnitEnemyRangeFeedback)

UnitEnemyRangeFeedback::UnitEnemyRangeFeedback()
    : BaseTileFeedback({"feedbackTileEnemyRange", 0xFF2E2E, 0.35, GameWorldLayers::TILES}) {}

void UnitEnemyRangeFeedback::postConstruct() {
    listen(GameDisplayEvent::SHOW_ATTACK_TILES, &UnitEnemyRangeFeedback::onShow);
    listen(GameDisplayEvent::HIDE_ATTACK_TILES, &UnitEnemyRangeFeedback::hideAll);
}

void UnitEnemyRangeFeedback::onShow(const Piece& piece) {
    show(piece ? targets_->moveAttackTiles(piece) : BooleanMap2D());
}

}  // namespace client
