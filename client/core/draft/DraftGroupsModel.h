#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/core/collection/UserCard.h"

namespace quill {

class Received;
class SortCards;

namespace DraftEvent {
/// The player's runs have come anew from the server.
inline constexpr Event<> UPDATE{"DraftEvent.UPDATE"};
/// The player has entered a tournament and builds a deck now.
inline constexpr Event<> START_PICKS{"DraftEvent.START_PICKS"};
}  // namespace DraftEvent

/// A run: a player's matches in one tournament.
struct DraftGroup {
    static constexpr const char* LIVE = "realtime2";  // played in live matches

    static DraftGroup read(const Received& run);

    std::int32_t getLossCount() const;
    std::int32_t getWinCount() const;
    bool isGroupComplete() const;

    std::int32_t id = 0;
    std::string mode;
    std::string tournamentMode;  // the kind of tournament that it is played in
    std::vector<std::string> teams;
    std::vector<bool> gameResults;  // true for a won match, in their order
    std::vector<std::string> activeMatches;
    std::int32_t maxLosses = 0;  // that end the run, as
    std::int32_t maxWins = 0;    // these do
    std::vector<UserCard> liveDeckList;
};

/// Whether so many losses or wins end a run. What the server hasn't said ends none.
bool isRunComplete(const Received& limits, const std::vector<bool>& results);
std::vector<bool> readGameResults(const Received& run);

/// Counts the copies in a list of cards, and sorts them as in a deck.
std::vector<UserCard> countCards(const std::vector<std::string>& names, SortCards& sorting,
                                 const std::string& version);

/// The player's runs, and with how many free entries they could begin another one.
class DraftGroupsModel : public BusListener {
public:
    /// Takes over what a status of the server says of runs, if anything.
    void load(const Received& status, const std::string& version);
    /// A match of a run is over.
    void loadFromGameComplete(const Received& result);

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
