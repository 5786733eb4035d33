/*
 * Turns the results of matches into experience and levels. redeem() writes one row per account and
 * match, and builds its message from that row, so asking again gives the same numbers. Levels
 * aren't stored: levelAt() works them out from the sum of what was gained. Scenarios won are kept
 * in a table of their own.
 */
#include "server/matches/Results.h"

#include "platform/data/Json.h"
#include "rules/turns/VictoryManager.h"
#include "server/storage/Database.h"

namespace server {

namespace {

constexpr std::int64_t FOR_A_VICTORY = 100;
constexpr std::int64_t FOR_A_TIE = 60;
constexpr std::int64_t FOR_A_DEFEAT = 40;

struct Level {
    std::int64_t number = 1;
    std::int64_t experience = 0;  // within the level
    std::int64_t needed = 100;    // for the next one
};

/// Each level takes a little more than the one before.
Level levelAt(std::int64_t experience) {
    // Level 1 takes 100, level 2 takes 120, and so on up to level 46, from which on each takes
    // 1000.
    constexpr std::int64_t MORE_EACH = 20;
    constexpr std::int64_t MOST_NEEDED = 1000;
    Level level;
    // With 300, level 1 takes 100 and level 2 takes 120, which leaves 80 of 140 in level 3.
    // Exactly 100 is already level 2 with 0.
    for (level.experience = experience; level.experience >= level.needed; ++level.number) {
        level.experience -= level.needed;
        level.needed = std::min(level.needed + MORE_EACH, MOST_NEEDED);
    }
    return level;
}

}  // namespace

Results::Results(Database& database) : database_(database) {
    // The primary key is what makes a match count once. redeem() fills the columns by position, so
    // their order matters.
    database_.run(
        "CREATE TABLE IF NOT EXISTS match_results (match TEXT NOT NULL, account TEXT NOT NULL, "
        "before INTEGER NOT NULL, gained INTEGER NOT NULL, PRIMARY KEY (account, match)) "
        "WITHOUT ROWID");
    database_.run(
        "CREATE TABLE IF NOT EXISTS won_scenarios (account TEXT NOT NULL, scenario TEXT NOT NULL, "
        "PRIMARY KEY (account, scenario)) WITHOUT ROWID");
}

json::object Results::redeem(const std::string& match, const std::string& user,
                             const std::string& scenario, const std::string& winner) {
    const bool isTie = winner == quill::VictoryManager::TIE;
    const std::int64_t gained = isTie ? FOR_A_TIE : winner == user ? FOR_A_VICTORY : FOR_A_DEFEAT;
    // The sum yields a row even for an account without any, then with 0 before. `before` is fixed
    // at this moment, so matches redeemed later don't shift the levels shown for this one. A
    // second call changes nothing.
    database_.run(
        "INSERT INTO match_results SELECT ?1, ?2, coalesce(sum(gained), 0), ?3 FROM match_results "
        "WHERE account = ?2 ON CONFLICT DO NOTHING",
        {match, user, gained});
    if (winner == user && !scenario.empty()) {
        database_.run("INSERT OR IGNORE INTO won_scenarios VALUES (?, ?)", {user, scenario});
    }
    // There is a row by now, from this call or an earlier one. What was gained is read from it
    // rather than taken from `gained`, so the first result stands.
    const auto row = database_.row(
        "SELECT before, gained FROM match_results WHERE account = ? AND match = ?", {user, match});
    const Level start = levelAt(row->number(0));
    const Level end = levelAt(row->number(0) + row->number(1));
    return {{"matchId", match},
            {"scenario", scenario},
            {"victory", winner == user},
            {"isTie", isTie},
            {"expData",
             {{"amount", row->number(1)},
              {"startLevel", start.number},
              {"startExp", start.experience},
              {"startMaxExp", start.needed},
              {"endLevel", end.number},
              {"endExp", end.experience},
              {"endMaxExp", end.needed}}}};
}

bool Results::isRedeemed(const std::string& match, const std::string& user) const {
    return database_
        .row("SELECT 1 FROM match_results WHERE account = ? AND match = ?", {user, match})
        .has_value();
}

json::array Results::wonScenarios(const std::string& user) const {
    json::array names;
    for (const Row& row :
         database_.rows("SELECT scenario FROM won_scenarios WHERE account = ?", {user})) {
        names.emplace_back(row.text(0));
    }
    return names;
}

json::object Results::levelOf(const std::string& user) const {
    // A sum without grouping always gives one row, so a new account is at level 1 with 0
    // experience.
    const auto row = database_.row(
        "SELECT coalesce(sum(gained), 0) FROM match_results WHERE account = ?", {user});
    const Level level = levelAt(row->number(0));
    return {{"playerLevel", level.number}, {"playerExp", level.experience}};
}

}  // namespace server
