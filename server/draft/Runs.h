#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Listed.h"
#include "server/draft/DraftTable.h"

namespace server {

class Database;

/// A player's way through a tournament, from the entry to the prize.
struct Run : quill::Listed<Run> {
    enum Phase : std::int64_t { BUILDING, PLAYING, OVER };

    std::int32_t wins() const;
    std::int32_t losses() const { return std::int32_t(results.size()) - wins(); }
    Deck deck() const { return {.teams = teams, .cards = cards}; }

    std::int64_t id = 0;
    std::string account;
    Phase phase = BUILDING;

    std::string event;
    std::string mode;
    // What the player has paid.
    std::int32_t points = 0;
    std::int32_t silver = 0;
    bool isFreeEntry = false;
    // What is to be chosen next: a faction, a card, or neither for a deck of one's own.
    std::vector<std::string> offeredTeams;
    std::vector<std::string> offeredCards;
    std::int32_t copies = 0;  // of the card

    std::vector<std::string> teams;
    std::vector<std::string> cards;
    std::string castle;
    std::vector<std::int32_t> results;  // 1 for each won match, 0 for all others
    std::vector<std::string> opponents;
};
BOOST_DESCRIBE_STRUCT(Run, (),
                      (event, mode, points, silver, isFreeEntry, offeredTeams, offeredCards, copies,
                       teams, cards, castle, results, opponents))

/// All runs, also those that are over.
class Runs {
public:
    explicit Runs(Database& database);

    std::optional<Run> find(std::int64_t id) const;
    /// The player's run that isn't over; there is one at most.
    std::optional<Run> current(const std::string& account) const;
    void add(Run& run);
    void save(const Run& run);

private:
    Database& database_;
};

}  // namespace server
