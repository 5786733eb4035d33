/*
 * Marks the tiles one piece can reach and strike. Showing and hiding share one path: onShow()
 * stores the piece, or null for hiding, and update() turns what is stored into tiles. The piece is
 * kept between events, so its tiles can follow it.
 */
#include "views/game/tiles/UnitEnemyRangeFeedback.h"

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/combat/AttackTargetStrategy.h"
#include "core/game/gameplay/map_objects/GameDisplayEvent.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/map_objects/StealthDisplayStrategy.h"
#include "core/game/gameplay/map_objects/assets/GameWorldLayers.h"
#include "core/game/match/MatchEvent.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(UnitEnemyRangeFeedback)

UnitEnemyRangeFeedback::UnitEnemyRangeFeedback()
    : BaseTileFeedback({"feedbackTileEnemyRange", 0xFF2E2E, 0.35, GameWorldLayers::TILES}) {}

void UnitEnemyRangeFeedback::postConstruct() {
    listen(GameDisplayEvent::SHOW_ATTACK_TILES, &UnitEnemyRangeFeedback::onShow);
    listen(GameDisplayEvent::HIDE_ATTACK_TILES, &UnitEnemyRangeFeedback::hide);
    listen(MatchEvent::RESET, &UnitEnemyRangeFeedback::hide);
    // Any finished action may have moved the piece or changed its surroundings, so the tiles are
    // worked out anew.
    listen(ActionEvent::DISPLAY_COMPLETE, &UnitEnemyRangeFeedback::update);
}

void UnitEnemyRangeFeedback::onShow(const Piece& piece) {
    piece_ = piece;
    update();
}

void UnitEnemyRangeFeedback::hide() { onShow(nullptr); }

void UnitEnemyRangeFeedback::update() {
    // It may have walked on, fallen, gone home or vanished from sight.
    const Piece there = piece_ ? match_->getExistingCombatObject(piece_->id()) : nullptr;
    // Otherwise the map is empty, but piece_ stays: a piece that can be seen again is marked again
    // at the next update.
    const bool isSeen = there && !there->isDead() && !stealth_->isHiddenUnit(there);
    show(isSeen ? targets_->moveAttackTiles(there) : BooleanMap2D());
}

}  // namespace client
