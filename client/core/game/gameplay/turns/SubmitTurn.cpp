/*
 * Turns a confirmed submit into an EndTurnAction for the player here and sends it to the action
 * queue. It runs on SUBMIT_CONFIRMED, for which postConstruct must have been called.
 */
#include "core/game/gameplay/turns/SubmitTurn.h"

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/actions/TurnActions.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/turns/TurnEvent.h"
#include "core/game/match/InRealtimeMatchStrategy.h"
#include "core/game/nux/IsTutorialStrategy.h"
#include "core/game/nux/NuxModel.h"

namespace client {

INJECTABLE(SubmitTurn)

void SubmitTurn::postConstruct() { listen(TurnEvent::SUBMIT_CONFIRMED, &SubmitTurn::submit); }

void SubmitTurn::submit(const TurnSubmit& request) {
    // Stands before the check for a live match, so these steps complete even if no action is
    // queued.
    if (tutorial_->isTutorialNumber(1)) {
        nux_->complete("MoveUnit");
        nux_->complete("Track_SubmittedTurn");
    }
    if (!live_->isActive()) return;
    const auto action = std::make_shared<EndTurnAction>();
    action->owner = player_->id();
    action->fromTimer = request.fromTimer;
    send(ActionEvent::QUEUE, Action(action));
}

}  // namespace client
