#include "base/Chain.h"
#include "base/Inject.h"
#include "base/Injector.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/EndTurnExchange.h"

namespace quill {

/// Ends a turn: that of the player here when the server accepts it, that of the other one at once.
class DoEndTurnAction {
public:
    Chain<ActionEnd> execute(std::shared_ptr<EndTurnAction> action);

private:
    Inject<CurrentPlayer> player_;
    Inject<EndTurnExchange> exchange_;
    Inject<MatchModel> match_;
    Inject<TurnBegin> turns_;
};

INJECTABLE(DoEndTurnAction)

template <>
Chain<ActionEnd> carryOut<EndTurnAction>(Injector& injector, const Action& action) {
    return injector.get<DoEndTurnAction>().execute(std::static_pointer_cast<EndTurnAction>(action));
}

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
