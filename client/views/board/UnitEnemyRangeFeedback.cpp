#include "client/views/board/UnitEnemyRangeFeedback.h"

#include "client/core/board/GameWorldLayers.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(UnitEnemyRangeFeedback)

UnitEnemyRangeFeedback::UnitEnemyRangeFeedback()
    : BaseTileFeedback({"feedbackTileEnemyRange", 0xFF2E2E, 0.35, GameWorldLayers::TILES}) {}

void UnitEnemyRangeFeedback::postConstruct() {
    listen(GameDisplayEvent::SHOW_ATTACK_TILES, &UnitEnemyRangeFeedback::onShow);
    listen(GameDisplayEvent::HIDE_ATTACK_TILES, &UnitEnemyRangeFeedback::hide);
    listen(MatchEvent::RESET, &UnitEnemyRangeFeedback::reset);
    listen(ActionEvent::DISPLAY_COMPLETE, &UnitEnemyRangeFeedback::update);
}

void UnitEnemyRangeFeedback::onShow(const Piece& piece) {
    if (nux_->freezeRedTiles) return;  // the lesson speaks of them
    piece_ = piece;
    update();
    if (piece) send(GameDisplayEvent::ATTACK_TILES_SHOWN);
}

/// Whoever leaves the lesson takes nothing of it to the next match.
void UnitEnemyRangeFeedback::reset() {
    nux_->freezeRedTiles = false;
    hide();
}

void UnitEnemyRangeFeedback::hide() { onShow(nullptr); }

void UnitEnemyRangeFeedback::update() {
    // It may have walked on, fallen, gone home or vanished from sight.
    const Piece there = piece_ ? match_->getExistingCombatObject(piece_->id()) : nullptr;
    const bool isSeen = there && !there->isDead() && !stealth_->isHiddenUnit(there);
    if (!isSeen) return hideAll();
    const bool isCastle = there == castles_->findByOwner(there->owner());
    show(isCastle ? tilesBeside(there) : targets_->moveAttackTiles(there));
}

BooleanMap2D UnitEnemyRangeFeedback::tilesBeside(const Piece& castle) const {
    const std::string attacker = match_->getCurrentOpponent(castle->owner());
    BooleanMap2D tiles;
    for (const auto& [x, y] : {Tile{-1, 0}, Tile{1, 0}, Tile{0, -1}, Tile{0, 1}}) {
        const Tile tile{castle->x() + x, castle->y() + y};
        const bool isOpen = positions_->inBounds(tile.x, tile.y) &&
                            !positions_->isEnemySpawn(tile.x, tile.y, attacker);
        tiles.setIfValid(isOpen, tile.x, tile.y);
    }
    return tiles;
}

}  // namespace quill
