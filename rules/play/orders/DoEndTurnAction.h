#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/TurnActions.h"

namespace quill {

class CurrentPlayer;
class EndTurnExchange;
class MatchModel;
class TurnBegin;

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

}  // namespace quill
