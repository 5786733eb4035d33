#include "client/core/controls/TapActionsController.h"

#include "client/core/controls/CombatObjectClickStrategy.h"
#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/GroundClickStrategy.h"
#include "client/core/tutorial/LessonLocks.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(TapActionsController)

void TapActionsController::postConstruct() {
    listen(TurnEvent::SUBMIT_CONFIRMED, &TapActionsController::deselect);
    listen(GameDisplayEvent::HIDE_ATTACK_TILES, &TapActionsController::forgetThreat);
}

void TapActionsController::onPress() { pressedThreat_ = threat_; }

void TapActionsController::forgetThreat() { threat_ = nullptr; }

void TapActionsController::onTap(Tile tile, const Piece& piece) {
    if (piece) {
        onPiece(piece);
    } else {
        onGround(tile);
    }
}

void TapActionsController::onPiece(const Piece& piece) {
    const BoardCommands commands = pieces_->getTapEvents(piece);
    run_->execute(commands);
    if (holdsAction(commands)) return;
    const bool isEnemy = piece->owner() != player_->id();
    if (lesson_->isMustCompleteMoveStep() && (isEnemy || piece->isBuilding())) return;
    if (isEnemy && !selection_->selected() && !platform_->hoverRedTiles()) {
        toggleThreat(piece);
    } else if (piece != selection_->selected()) {
        select(piece);
    }
}

void TapActionsController::toggleThreat(const Piece& enemy) {
    if (enemy == pressedThreat_) return send(GameDisplayEvent::HIDE_ATTACK_TILES);
    sound_->playSound(SoundKey::SELECT_UNIT);
    threat_ = enemy;
    send(GameDisplayEvent::SHOW_ATTACK_TILES, enemy);
}

void TapActionsController::select(const Piece& piece) {
    if (!authorizer_->selectable(piece)) return;
    send(PlayerGameControlsEvent::DESELECT);
    selection_->setSelected(piece);
    send(PlayerGameControlsEvent::DID_MANUAL_SELECT, piece);
    send(GameDisplayEvent::HIDE_ATTACK_TILES);
    send(PathingEvent::SHOW_MOVE_PATHS, piece);
    if (authorizer_->canUseAction(piece)) send(PlayerGameControlsEvent::SHOW_TARGETS);
}

void TapActionsController::onGround(Tile tile) {
    const BoardCommands commands = ground_->getEvents(tile);
    if (!holdsAction(commands) && lesson_->isMustCompleteMoveStep()) return;
    run_->execute(commands);
    if (!holdsAction(commands)) send(PlayerGameControlsEvent::DID_MANUAL_SELECT);
}

void TapActionsController::onRightClick() {
    if (!lesson_->isMustCompleteMoveStep()) deselect();
}

void TapActionsController::deselect() { send(PlayerGameControlsEvent::DESELECT); }

}  // namespace quill
