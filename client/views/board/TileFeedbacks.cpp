#include "client/views/board/TileFeedbacks.h"

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/controls/TargetReticuleStrategy.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(HudDragCardTileFeedback)
INJECTABLE(SpellSelectedTileFeedback)
INJECTABLE(UnitEnemyRangeFeedback)
INJECTABLE(UnitMoveAttackTilesFeedback)
INJECTABLE(UnitMoveTilesFeedback)

namespace {

constexpr std::int32_t LAYER = GameWorldLayers::TILES;
constexpr double FADE = 0.12;     // seconds
constexpr double COVERING = 0.7;  // so red is red also on a meadow
constexpr std::uint32_t DANGER = 0xFF2E2E;

constexpr const char* REFUSED = "dragCardFeedbackTile";
constexpr double REFUSED_FADE = 0.7;

}  // namespace

void BaseTileFeedback::show(const BooleanMap2D& tiles) {
    for (std::int32_t x = BooleanMap2D::offsetX; x < BooleanMap2D::offsetX + tiles.width; ++x) {
        for (std::int32_t y = BooleanMap2D::offsetY; y < BooleanMap2D::offsetY + tiles.height;
             ++y) {
            const bool wanted = tiles.getFast(x, y);
            if (wanted == tiles_.getFast(x, y)) continue;
            if (wanted) {
                mark({x, y});
            } else {
                objects_->fadeAway(looks_.name + std::to_string(x * 100 + y), FADE);
            }
        }
    }
    tiles_ = tiles;
}

void BaseTileFeedback::mark(Tile tile) {
    const std::string name = looks_.name + std::to_string(tile.x * 100 + tile.y);
    objects_->showTile(points_->flipTile(tile), looks_.layer, name, looks_.rgb);
    const auto object = objects_->find(name);
    object->setAlpha(0);
    tweener_->to(object, FADE, {{OPACITY, COVERING}});
}

// --- Of the selected unit

UnitMoveTilesFeedback::UnitMoveTilesFeedback()
    : BaseTileFeedback({"feedbackTilemove", 0x6ABEFA, LAYER}) {}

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

UnitMoveAttackTilesFeedback::UnitMoveAttackTilesFeedback()
    : BaseTileFeedback({"feedbackTileMoveAtt", DANGER, LAYER}) {}

void UnitMoveAttackTilesFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::SHOW_TARGETS, &UnitMoveAttackTilesFeedback::update);
}

void UnitMoveAttackTilesFeedback::update() { show(targets_->getTileDisplay()); }

// --- Of an enemy

UnitEnemyRangeFeedback::UnitEnemyRangeFeedback()
    : BaseTileFeedback({"feedbackTileEnemyRange", DANGER, LAYER}) {}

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

// --- Of a card

SpellSelectedTileFeedback::SpellSelectedTileFeedback()
    : BaseTileFeedback({"feedbackTilespellCast", PLACE, LAYER}) {}

void SpellSelectedTileFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::SHOW_TARGETS, &SpellSelectedTileFeedback::update);
}

void SpellSelectedTileFeedback::update() {
    const HandCard& card = cards_->showTargetsForSpell;
    const bool isArea = match_->current() && card &&
                        targets_->getTargetInfo(card->name).type == SpellTargetInfo::TYPE_AREA;
    if (!isArea) return hideAll();
    const BooleanMap2D tiles = targets_->getAreaTargets(card->name, player_->id());
    const bool isEverywhere = tiles.count() == tiles.width * tiles.height;
    show(isEverywhere ? BooleanMap2D() : tiles);
}

void HudDragCardTileFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::DROP_REFUSED, &HudDragCardTileFeedback::showInvalid);
}

void HudDragCardTileFeedback::showInvalid(const Tile& tile) {
    // The reason may be told in the same moment, with the same sound: it is heard once.
    sound_->playSound(SoundKey::DEAD_BUTTON, {.refId = "refusal"});
    if (!BooleanMap2D::isValid(tile.x, tile.y)) return;
    objects_->fromSpritesheet("ui-ingame-packed", "Tile-RedFlat", LAYER, REFUSED,
                              points_->getTileRealPoint(tile));
    objects_->fadeAway(REFUSED, REFUSED_FADE);
}

}  // namespace quill
