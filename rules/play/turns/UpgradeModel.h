#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/TurnActions.h"

namespace quill {

class MatchContent;
class MatchModel;
class VictoryManager;

/// The turn's fourth step: the player's income grows.
class UpgradeModel {
public:
    Chain<ActionEnd> execute(std::shared_ptr<UpgradeAction> action);

private:
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill
