/*
 * Raises the income limit of the player who owns the building named in the action, by one point at
 * a time. The building is used just to find out whose limit it is, and the new value is written
 * straight into the match data. Nothing changes if the building is gone or the victory is final.
 */
#include "base/Chain.h"
#include "base/Inject.h"
#include "base/Injector.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// The turn's fourth step: the player's income grows.
class UpgradeModel {
public:
    Chain<ActionEnd> execute(std::shared_ptr<UpgradeAction> action);

private:
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<VictoryManager> victory_;
};

INJECTABLE(UpgradeModel)

template <>
Chain<ActionEnd> carryOut<UpgradeAction>(Injector& injector, const Action& action) {
    // The cast is unchecked and relies on this specialisation being reached with an UpgradeAction.
    return injector.get<UpgradeModel>().execute(std::static_pointer_cast<UpgradeAction>(action));
}

Chain<ActionEnd> UpgradeModel::execute(std::shared_ptr<UpgradeAction> action) {
    const Piece castle = match_->getCombatObject(action->building);
    if (!castle || victory_->finalized()) co_return ActionEnd::SKIPPED;
    MatchData& state = *match_->matchData();
    const bool isFirst = castle->owner() == match_->current()->player1;
    // This must stay a reference, or the increment would be lost. With a maximum of 10, 9 becomes
    // 10 and 10 stays.
    std::int32_t& income = isFirst ? state.player1_maxGold : state.player2_maxGold;
    if (income < content_->number("goldUpgradeMax")) ++income;
    co_return ActionEnd::SKIPPED;
}

}  // namespace quill
