#include "rules/play/turns/UpgradeModel.h"

#include "rules/play/turns/VictoryManager.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(UpgradeModel)

Chain<ActionEnd> UpgradeModel::execute(std::shared_ptr<UpgradeAction> action) {
    const Piece castle = match_->getCombatObject(action->building);
    if (!castle || victory_->finalized()) co_return ActionEnd::SKIPPED;
    MatchData& state = *match_->matchData();
    const bool isFirst = castle->owner() == match_->current()->player1;
    std::int32_t& income = isFirst ? state.player1_maxGold : state.player2_maxGold;
    if (income < content_->number("goldUpgradeMax")) ++income;
    co_return ActionEnd::SKIPPED;
}

}  // namespace quill
