/*
 * Ends the player's turn on request. In a live match it queues an end-turn action in the player's
 * name, and in any match it then announces that the submission is confirmed.
 */
#include "rules/play/turns/SubmitTurn.h"

#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

INJECTABLE(SubmitTurn)

void SubmitTurn::submit(bool fromTimer) {
    if (live_->isActive()) {
        const auto action = std::make_shared<EndTurnAction>();
        action->owner = player_->id();
        action->fromTimer = fromTimer;
        send(ActionEvent::QUEUE, Action(action));
    }
    send(TurnEvent::SUBMIT_CONFIRMED);
}

}  // namespace quill
