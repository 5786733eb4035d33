/*
 * Holds the player's tournament runs and works out from wins and losses whether one is over. A
 * server status replaces the whole list, while a finished match overwrites the results of its one
 * run in place. Only the status sends UPDATE, so listeners hear nothing of a single match from
 * here.
 */
#include "client/core/draft/DraftGroupsModel.h"

#include <algorithm>

#include "client/core/collection/SortCards.h"

namespace quill {

INJECTABLE(DraftGroupsModel)

bool isRunComplete(const wire::DraftResult& result) {
    // Missing results count as an empty list. With maxLosses 3, three false entries end the run
    // whatever maxWins is.
    const auto isReached = [&](const std::optional<std::int32_t>& limit, bool isWon) {
        const auto games = result.gameResults.value_or(std::vector<bool>());
        return limit && std::ranges::count(games, isWon) >= *limit;
    };
    return isReached(result.maxLosses, false) || isReached(result.maxWins, true);
}

std::int32_t DraftGroup::getLossCount() const {
    return std::int32_t(std::ranges::count(gameResults, false));
}
std::int32_t DraftGroup::getWinCount() const {
    return std::int32_t(std::ranges::count(gameResults, true));
}
bool DraftGroup::isGroupComplete() const {
    return getLossCount() >= maxLosses || getWinCount() >= maxWins;
}

void DraftGroupsModel::load(const wire::DraftStatus& status, const std::string& version) {
    // A status without groups changes nothing, not even the free entries or the win limit.
    if (!status.groups) return;
    groups_.clear();
    for (const wire::TournamentRun& run : *status.groups) {
        groups_.push_back({run, sorting_->count(run.deckList, version)});
    }
    freeEntryCount_ = status.ticketCount + status.freeEntry;
    maxWins_ = status.maxWins_live;
    send(DraftEvent::UPDATE);
}

void DraftGroupsModel::loadFromGameComplete(const wire::DraftResult& result) {
    if (result.groupId == 0 || !result.gameResults) return;
    for (DraftGroup& group : groups_) {
        if (group.id != result.groupId) continue;
        // Replaced, not appended: the message carries the list as a whole.
        group.gameResults = *result.gameResults;
        group.activeMatches.clear();  // this was the one
    }
}

std::vector<DraftGroup> DraftGroupsModel::live() const {
    std::vector<DraftGroup> live;
    std::ranges::copy_if(groups_, std::back_inserter(live),
                         [](const DraftGroup& group) { return group.mode == DraftGroup::LIVE; });
    return live;
}

}  // namespace quill
