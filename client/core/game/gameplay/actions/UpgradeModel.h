#pragma once

#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/TurnActions.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class GameConfig;
class MatchModel;
class VictoryManager;

/// The turn's fourth step: the player's income grows.
class UpgradeModel {
public:
    Chain<ActionEnd> execute(std::shared_ptr<UpgradeAction> action);

private:
    Inject<GameConfig> config_;
    Inject<MatchModel> match_;
    Inject<VictoryManager> victory_;
};

}  // namespace client
