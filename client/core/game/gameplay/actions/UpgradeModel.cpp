/*
 * Raises the maximum gold of the castle's owner by one, up to the goldUpgradeMax of the match's
 * version. It writes straight into the match data and ends as SKIPPED whether or not the income
 * grew.
 */
#include "core/game/gameplay/actions/UpgradeModel.h"

#include "core/game/config/GameConfig.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(UpgradeModel)

Chain<ActionEnd> UpgradeModel::execute(std::shared_ptr<UpgradeAction> action) {
    const Piece castle = match_->getCombatObject(action->building);
    if (!castle || victory_->finalized()) co_return ActionEnd::SKIPPED;
    MatchData& state = *match_->matchData();
    // Any owner other than player1 counts as player2.
    const bool isFirst = castle->owner() == match_->current()->player1;
    std::int32_t& income = isFirst ? state.player1_maxGold : state.player2_maxGold;
    // With a limit of 10, 9 becomes 10 and 10 stays; a value already above the limit isn't
    // lowered.
    if (income < config_->getNumber("goldUpgradeMax", match_->currentVersion())) ++income;
    co_return ActionEnd::SKIPPED;
}

}  // namespace client
