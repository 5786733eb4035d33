#include "client/core/controls/TapActionsController.h"

#include "client/core/controls/BoardCommands.h"
#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/GameClickInterpreter.h"
#include "client/core/controls/LessonLocks.h"
#include "client/core/controls/ShownReach.h"
#include "platform/tween/Clock.h"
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
}

void TapActionsController::onPress() { pressedAt_ = clock_->elapsed(); }

bool TapActionsController::isTap() const {
    constexpr std::int32_t LONGEST = 500;  // milliseconds
    return lesson_->waitsForTap() || clock_->elapsed() - pressedAt_ <= LONGEST;
}

void TapActionsController::onTap(Tile tile, const Piece& piece) {
    const BoardCommands commands = clicks_->tap(tile);
    // Who has yet to take the first walk stays selected.
    if (!piece && !holdsAction(commands) && lesson_->isMustCompleteMoveStep()) return;
    if (run_->execute(commands)) return;
    if (piece) {
        onIdlePiece(piece);
    } else {
        send(PlayerGameControlsEvent::DID_MANUAL_SELECT);
    }
}

/// One that had nothing to do with an order.
void TapActionsController::onIdlePiece(const Piece& piece) {
    const bool isEnemy = piece->owner() != player_->id();
    if (lesson_->isMustCompleteMoveStep() && (isEnemy || piece->isBuilding())) return;
    if (isEnemy && !selection_->selected()) {
        reach_->toggleThreat(piece);
    } else if (piece != selection_->selected()) {
        select(piece);
    }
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

void TapActionsController::onRightClick() {
    if (!lesson_->isMustCompleteMoveStep()) deselect();
}

void TapActionsController::deselect() { send(PlayerGameControlsEvent::DESELECT); }

}  // namespace quill
