#include "client/core/controls/GameActionModel.h"

#include <algorithm>

#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/controls/CombatObjectClickStrategy.h"
#include "client/core/controls/DragActionsController.h"
#include "client/core/controls/GameClickInterpreter.h"
#include "client/core/controls/GroundClickStrategy.h"
#include "client/core/controls/PointedTiles.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/controls/TapActionsController.h"
#include "client/core/tutorial/LessonLocks.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/tween/Clock.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/turns/TurnManager.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(GameActionModel)

namespace {

constexpr std::int32_t LONGEST_TAP = 500;  // milliseconds

}  // namespace

void GameActionModel::postConstruct() {
    listen(EngineMouseEvent::MOUSE_DOWN, &GameActionModel::onPress);
    listen(EngineMouseEvent::MOUSE_MOVE, &GameActionModel::onMove);
    listen(EngineMouseEvent::MOUSE_UP, &GameActionModel::onRelease);
    listen(EngineMouseEvent::RIGHT_CLICK_STAGE, &GameActionModel::onRightClick);
}

bool GameActionModel::isListening() const {
    const bool mouseHoldsCard = platform_->isPC() && cards_->playingSpell();
    return screen_->inGame() && !mouseHoldsCard && !playback_->playing();
}

void GameActionModel::onPress(const BoardPointer& pointer) {
    if (!isListening()) return;
    taps_->onPress();
    pressed_ = pointer.tile;
    pressedAt_ = clock_->elapsed();
    pressedMeant_ = meantBy(pointer);
    const Piece piece = touchableAt(pressedMeant_);
    choice_->dragged = piece;
    if (!piece) return;
    choice_->dragTiles.clear();
    if (!platform_->isPC()) showReach(piece);
}

void GameActionModel::showReach(const Piece& pressed) {
    send(GameDisplayEvent::HIDE_ATTACK_TILES);
    const bool isOtherSelected = keepsSelection(pressed);
    if (!isOtherSelected) {
        send(PlayerGameControlsEvent::DESELECT);
        send(PathingEvent::SHOW_MOVE_PATHS, pressed);
    }
    sound_->playSound(SoundKey::SELECT_UNIT);
    if (!isOtherSelected && authorizer_->canUseAction(pressed)) {
        send(PlayerGameControlsEvent::SHOW_TARGETS);
    }
}

Tile GameActionModel::meantBy(const BoardPointer& pointer) const {
    return PointedTiles::choose(pointed_->get(pointer), [this](Tile tile) { return offers(tile); });
}

bool GameActionModel::offers(Tile tile) const {
    const Piece piece = touchableAt(tile);
    if (!piece) {
        return holdsAction(groundTaps_->getEvents(tile)) ||
               holdsAction(groundTaps_->getDragEvents(tile));
    }
    // An own piece can be selected at any time, and without a selection everybody shows something.
    return !choice_->actor() || piece->owner() == player_->id() ||
           holdsAction(pieceTaps_->getTapEvents(piece)) ||
           holdsAction(pieceTaps_->getDragEvents(piece));
}

/// A lesson may speak of another piece.
Piece GameActionModel::touchableAt(Tile tile) const {
    const Piece piece = pieces_->instanceFromTilePt(tile);
    return piece && lesson_->forbidControls(piece) ? nullptr : piece;
}

/// The tap that follows may be an order for the selected piece: a healer's can be for a friend.
bool GameActionModel::keepsSelection(const Piece& pressed) const {
    const Piece& selected = choice_->selected;
    if (!selected) return false;
    if (lesson_->isMustCompleteMoveStep()) return true;
    return support_->canSupportCast(selected) || !damage_->hasAttackValue(selected) ||
           pressed->owner() != player_->id();
}

void GameActionModel::onMove(const BoardPointer& pointer) {
    if (!screen_->inGame() || !match_->current()) return;
    const Tile tile = points_->flipTile(pointer.tile);
    TileList& passed = choice_->dragTiles;
    if (choice_->dragged && std::ranges::count(passed, tile) == 0) passed.push_back(tile);
    if (platform_->hoverRedTiles() && !cards_->playingSpell() && !choice_->selected) {
        hover(meantBy(pointer));
    }
}

void GameActionModel::hover(Tile tile) {
    const Piece piece = touchableAt(tile);
    if (piece && piece->owner() != player_->id() && turn_->isPlayerTurn()) {
        send(GameDisplayEvent::SHOW_ATTACK_TILES, piece);
    } else {
        send(GameDisplayEvent::HIDE_ATTACK_TILES);
    }
}

void GameActionModel::onRelease(const BoardPointer& pointer) {
    if (screen_->inGame() && !platform_->hoverRedTiles()) {
        send(GameDisplayEvent::HIDE_ATTACK_TILES);
    }
    if (!isListening()) {
        // Or the targets of this piece would be shown for whatever comes next.
        choice_->dragged = nullptr;
        return;
    }
    // A figure that was touched stands in front of that tile, and could go there.
    const Tile tile = pointer.tile == pressed_ ? pressedMeant_ : meantBy(pointer);
    const Piece piece = pieces_->instanceFromTilePt(tile);
    if (piece && !touchableAt(tile)) {
        choice_->dragged = nullptr;
        return;
    }
    const bool isOrder = drop(tile, piece);
    if (!isOrder && isTap(pointer.tile)) return taps_->onTap(tile, piece);
    if (choice_->selected) return;
    send(PlayerGameControlsEvent::SHOW_TARGETS);
    send(PathingEvent::HIDE_MOVE_PATHS);
}

bool GameActionModel::drop(Tile tile, const Piece& piece) {
    const bool isOrder =
        piece ? drags_->actionInstanceMouseUp(piece) : drags_->actionGroundMouseUp(tile);
    choice_->dragged = nullptr;
    return isOrder;
}

bool GameActionModel::isTap(Tile drawn) const {
    // Where a lesson waits for a tap, slow ones count, too.
    return drawn == pressed_ &&
           (restrict_->forceTapInstance || clock_->elapsed() - pressedAt_ <= LONGEST_TAP);
}

void GameActionModel::onRightClick() {
    if (screen_->inGame() && !playback_->playing()) taps_->onRightClick();
}

}  // namespace quill
