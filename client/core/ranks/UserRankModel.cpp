/*
 * Keeps the player's place on the ladder and fetches it when needed. The loader asks the server,
 * its onData() puts the answer into the model, and the model's loaded flag spares further requests
 * until a reset.
 */
#include "client/core/ranks/UserRankModel.h"

#include "client/core/match/MatchResultEvent.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(UserRankModel)
INJECTABLE(UserRankLoader)

void UserRankModel::postConstruct() {
    listen(UserEvent::CLEAR, &UserRankModel::reset);
    listen(UserEvent::CHANGED, &UserRankModel::reset);
    listen(MatchResultEvent::REDEEMED, &UserRankModel::setFromEndOfMatch);
}

void UserRankModel::reset() {
    place_ = {};
    isLoaded_ = false;
}

void UserRankModel::setData(const wire::UserRank& place) {
    place_ = place;
    isLoaded_ = true;
}

void UserRankModel::setFromEndOfMatch(const wire::MatchRedeemed& result) {
    const auto ranked = result.rankedData.value_or(wire::RankedResults());
    // A result without a type counts as one of the ladder. Only points are taken here; rank and
    // badge level come through updateForPermanentMode().
    const bool isOfLadder = ranked.type.empty() || ranked.type == "live";
    if (ranked.scoreUpdate && isOfLadder) place_.points_live = *ranked.scoreUpdate;
}

void UserRankLoader::postConstruct() { meta_->addListener(life_, this, &UserRankLoader::onData); }

void UserRankLoader::load(std::function<void()> callback) {
    // Lets load() be called without a callback, as reload() does.
    if (!callback) callback = [] {};
    if (rank_->isLoaded()) return callback();
    // The outcome is ignored, so the callback runs after a failure too and must cope with rank 0.
    meta_->ask(metaQuestion(wire::GetUserRank(), {}, {.isShared = true}),
               [callback = std::move(callback)](bool) { callback(); });
}

void UserRankLoader::reload() {
    // Without the reset, load() would find the rank loaded and ask nothing.
    rank_->reset();
    load();
}

void UserRankLoader::updateForPermanentMode(std::int32_t rank, std::int32_t highest) {
    rank_->setRank(rank);
    rank_->setHighestBadgeLevel(highest);
}

}  // namespace quill
