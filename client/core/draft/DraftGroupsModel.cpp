#include "client/core/draft/DraftGroupsModel.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "base/Received.h"
#include "client/core/collection/SortCards.h"

namespace quill {

INJECTABLE(DraftGroupsModel)

std::vector<bool> readGameResults(const Received& run) {
    return readList<bool>(run.at("gameResults"), toFlag);
}

bool isRunComplete(const Received& limits, const std::vector<bool>& results) {
    const auto isReached = [&](const char* limit, bool result) {
        return limits.has(limit) && std::ranges::count(results, result) >= limits.whole(limit);
    };
    return isReached("maxLosses", false) || isReached("maxWins", true);
}

std::vector<UserCard> countCards(const std::vector<std::string>& names, SortCards& sorting,
                                 const std::string& version) {
    std::vector<UserCard> cards;
    for (const std::string& name : names) {
        const auto found = std::ranges::find(cards, name, &UserCard::name);
        if (found == cards.end()) {
            cards.push_back({name, 1});
        } else {
            ++found->quantity;
        }
    }
    sorting.sortDeck(cards, version, &UserCard::name);
    return cards;
}

DraftGroup DraftGroup::read(const Received& run) {
    return {.id = run.whole("id"),
            .mode = run.text("mode"),
            .tournamentMode = run.text("tournamentMode"),
            .teams = run.texts("teams"),
            .gameResults = readGameResults(run),
            .activeMatches = run.texts("activeMatches"),
            .maxLosses = run.whole("maxLosses"),
            .maxWins = run.whole("maxWins")};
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

void DraftGroupsModel::load(const Received& status, const std::string& version) {
    if (!status.has("groups")) return;
    groups_.clear();
    for (const Received& run : status.records("groups")) {
        groups_.push_back(DraftGroup::read(run));
        groups_.back().liveDeckList = countCards(run.texts("deckList"), *sorting_, version);
    }
    freeEntryCount_ = status.whole("ticketCount") + status.flag("freeEntry");
    maxWins_ = status.whole("maxWins_live");
    send(DraftEvent::UPDATE);
}

void DraftGroupsModel::loadFromGameComplete(const Received& result) {
    const std::int32_t id = result.whole("groupId");
    if (id == 0 || !result.at("gameResults").is_array()) return;
    for (DraftGroup& group : groups_) {
        if (group.id != id) continue;
        group.gameResults = readGameResults(result);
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
