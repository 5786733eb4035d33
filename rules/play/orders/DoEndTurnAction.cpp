#include "rules/play/orders/DoEndTurnAction.h"

#include "rules/play/orders/TurnBegin.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/EndTurnExchange.h"

namespace quill {

INJECTABLE(DoEndTurnAction)

Chain<ActionEnd> DoEndTurnAction::execute(std::shared_ptr<EndTurnAction> action) {
    if (action->owner != match_->currentTurn() || turns_->isSwitching()) {
        co_return ActionEnd::SKIPPED;
    }
    // Shared, since the answer may come when the match, and with it this chain, is long gone.
    const auto isAccepted = std::make_shared<bool>(action->owner != player_->id());
    if (!*isAccepted) {
        co_await answered([&](Done done) {
            exchange_->ask(action, [isAccepted, done](bool answer) {
                *isAccepted = answer;
                done();
            });
        });
    }
    if (*isAccepted) turns_->switchFrom(action->owner);
    co_return ActionEnd::COMPLETE;
}

}  // namespace quill
