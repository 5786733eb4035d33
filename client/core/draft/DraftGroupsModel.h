#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/core/collection/UserCard.h"
#include "wire/messages/Tournaments.h"

namespace quill {

class SortCards;

namespace DraftEvent {
/// The player's runs have come anew from the server.
inline constexpr Event<> UPDATE{"DraftEvent.UPDATE"};
/// The player has entered a tournament and builds a deck now.
inline constexpr Event<> START_PICKS{"DraftEvent.START_PICKS"};
}  // namespace DraftEvent

/// A run: a player's matches in one tournament.
struct DraftGroup : wire::TournamentRun {
    static constexpr const char* LIVE = "realtime2";  // the mode of live matches

    std::int32_t getLossCount() const;
    std::int32_t getWinCount() const;
    bool isGroupComplete() const;

    std::vector<UserCard> liveDeckList;
};

/// Whether so many losses or wins end a run. What the server hasn't said ends none.
bool isRunComplete(const wire::DraftResult& result);

/// The player's runs, and with how many free entries they could begin another one.
class DraftGroupsModel : public BusListener {
public:
    /// Takes over what a status of the server says of runs, if anything.
    void load(const wire::DraftStatus& status, const std::string& version);
    /// A match of a run is over.
    void loadFromGameComplete(const wire::DraftResult& result);

    const std::vector<DraftGroup>& all() const { return groups_; }
    std::vector<DraftGroup> live() const;
    std::int32_t freeEntryCount() const { return freeEntryCount_; }
    std::int32_t getMaxWins() const { return maxWins_; }

private:
    Inject<SortCards> sorting_;
    std::vector<DraftGroup> groups_;
    std::int32_t freeEntryCount_ = 0;
    std::int32_t maxWins_ = 0;
};

}  // namespace quill
