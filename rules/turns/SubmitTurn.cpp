#include "rules/turns/SubmitTurn.h"

#include "rules/actions/ActionEvent.h"
#include "rules/actions/TurnActions.h"
#include "rules/match/CurrentPlayer.h"
#include "rules/match/InRealtimeMatchStrategy.h"
#include "rules/turns/TurnEvent.h"
#include "rules/tutorial/IsTutorialStrategy.h"
#include "rules/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(SubmitTurn)

void SubmitTurn::submit(bool fromTimer) {
    if (tutorial_->isTutorialNumber(1)) {
        nux_->complete("MoveUnit");
        nux_->complete("Track_SubmittedTurn");
    }
    if (live_->isActive()) {
        const auto action = std::make_shared<EndTurnAction>();
        action->owner = player_->id();
        action->fromTimer = fromTimer;
        send(ActionEvent::QUEUE, Action(action));
    }
    send(TurnEvent::SUBMIT_CONFIRMED);
}

}  // namespace quill
