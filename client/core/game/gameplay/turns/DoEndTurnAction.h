#pragma once

#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/TurnActions.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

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

}  // namespace client
