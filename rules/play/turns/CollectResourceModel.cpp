/*
 * Pays the player's income and then takes the upkeep of their living pieces, showing both as
 * flying coins. The gold changes as the coins call back, and the step waits until a flight reports
 * that it is done. Income comes first, so upkeep is taken from the new gold and not from what is
 * about to be replaced. Nothing happens once the match has a victor.
 */
#include <cstdint>
#include <string>

#include "base/Chain.h"
#include "base/Inject.h"
#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/hand/MaxGoldStrategy.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/show/GoldFeedback.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// The turn's fifth step: the player's income comes in, in place of what was left, and the upkeep
/// of their pieces is paid.
class CollectResourceModel {
public:
    Chain<ActionEnd> execute(Action action);

private:
    Chain<> collect(std::string owner);
    Chain<> payUpkeep(std::string owner, Piece piece, std::int32_t amount);

    Inject<CaptureAmountStrategy> income_;
    Inject<EffectsProvider> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<GoldFeedback> feedback_;
    Inject<MatchModel> match_;
    Inject<PlayerResourceModel> gold_;
    Inject<VictoryManager> victory_;
};

INJECTABLE(CollectResourceModel)

template <>
Chain<ActionEnd> carryOut<CollectResourcesAction>(Injector& injector, const Action& action) {
    return injector.get<CollectResourceModel>().execute(action);
}

Chain<ActionEnd> CollectResourceModel::execute(Action action) {
    if (!victory_->checkForVictor().empty()) co_return ActionEnd::SKIPPED;
    const std::string& owner = action->owner;
    co_await collect(owner);
    // The upkeeps are gathered before any is paid, since paying waits for coins and the board may
    // change meanwhile. That is why payUpkeep asks again whether the piece is still there.
    std::vector<std::pair<Piece, std::int32_t>> upkeeps;
    for (const Piece& piece : match_->boardObjects()) {
        if (piece->owner() != owner || piece->isDead()) continue;
        const std::int32_t amount = platform::toInt32(effects_->getEffects(piece, "upkeep"));
        if (amount != 0) upkeeps.emplace_back(piece, amount);
    }
    for (const auto& [piece, amount] : upkeeps) co_await payUpkeep(owner, piece, amount);
    co_return ActionEnd::COMPLETE;
}

Chain<> CollectResourceModel::collect(std::string owner) {
    const std::int32_t income = income_->getGoldEarned(owner);
    co_await answered([&](Done done) {
        // Without an income one coin flies all the same, so that the player sees the step.
        const CoinFlight flight{.owner = owner, .amount = std::max(income, 1)};
        // The coin that flies without an income must add nothing, so it is worth 0. With an income
        // of 4, four coins of 1 are sent.
        const std::int32_t worth = income > 0 ? 1 : 0;
        // The callback holds its own copy of the owner and the worth, as it runs later than this
        // line.
        const auto coin = [=, this] { gold_->gainGold(owner, worth, false); };
        feedback_->play(flight, match_->life().guard(coin), done);
    });
    // The coins were added to what was left over, and this sets the sum right: with 2 left and an
    // income of 5 the gold ends at 5, not at 7.
    gold_->setGold(owner, income_->getGoldEarned(owner));
}

Chain<> CollectResourceModel::payUpkeep(std::string owner, Piece piece, std::int32_t amount) {
    const Piece castle = mainBase_->findByOwner(owner);
    // Without a piece or a castle a flight has no two ends, so the whole amount is taken at once:
    // an upkeep of 3 is a single change of -3.
    if (!match_->isOnBoard(piece) || !castle) {
        gold_->gainGold(owner, -amount, true);
    } else if (amount > 0) {
        co_await answered([&](Done done) {
            const CoinFlight flight{.owner = owner, .amount = amount, .from = castle, .to = piece};
            // Here each coin takes 1 as it calls back, so an upkeep of 3 goes down in three steps.
            const auto coin = [this, owner] { gold_->gainGold(owner, -1, true); };
            feedback_->play(flight, match_->life().guard(coin), done);
        });
    }
}

}  // namespace quill
