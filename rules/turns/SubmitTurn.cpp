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

void SubmitTurn::postConstruct() { listen(TurnEvent::SUBMIT_CONFIRMED, &SubmitTurn::submit); }

void SubmitTurn::submit(const TurnSubmit& request) {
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

}  // namespace quill
