/*
 * Sends the events that show and hide reticules, and keeps in marked_ the pieces marked at
 * present, so that hiding reaches the same pieces as showing did.
 */
#include "core/game/gameplay/combat/PlayerActionFeedback.h"

#include <ranges>

#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/combat/TargetReticuleStrategy.h"
#include "core/game/gameplay/map_objects/GameDisplayEvent.h"
#include "core/game/gameplay/turns/TurnEvent.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(PlayerActionFeedback)

void PlayerActionFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::SHOW_TARGETS, &PlayerActionFeedback::show);
    listen(TurnEvent::SUBMIT_CONFIRMED, &PlayerActionFeedback::hide);
}

void PlayerActionFeedback::show() {
    if (!match_->current()) return;
    hide();
    marked_ = targets_->getDisplayTargets();
    // The loop walks a copy, so a listener that causes another show or hide can't disturb it.
    for (const Piece& piece : std::views::reverse(Pieces(marked_))) {
        send(GameDisplayEvent::SHOW_RETICULE, piece);
    }
}

void PlayerActionFeedback::hide() {
    // marked_ is emptied before the first event, so a nested hide finds nothing left to send.
    for (const Piece& piece : std::views::reverse(std::exchange(marked_, {}))) {
        send(GameDisplayEvent::HIDE_RETICULE, piece);
    }
}

}  // namespace client
