/*
 * Stores what matches were worth to players and makes the message that tells them. count notes a
 * result in new_results and books the experience at once; redeem moves that row to match_results
 * and builds the message from it. So redeeming books nothing, and a second request finds the same
 * row. Levels aren't stored here: they follow from the experience and the newest level table
 * whenever somebody asks.
 */
#include "server/results/Results.h"

#include "platform/data/Json.h"
#include "rules/play/turns/VictoryManager.h"
#include "server/belongings/Book.h"
#include "server/content/LevelTable.h"
#include "server/content/Newest.h"
#include "server/storage/Database.h"

namespace server {

// Both result tables have the same columns in the same order, because the inserts below go by
// position.
Results::Results(Database& database, Book& book, Versions& versions)
    : database_(database), book_(book), versions_(versions) {
    // Those that the player has asked for.
    database_.run(
        "CREATE TABLE IF NOT EXISTS match_results (match TEXT NOT NULL, account TEXT NOT NULL, "
        "before INTEGER NOT NULL, gained INTEGER NOT NULL, PRIMARY KEY (account, match)) "
        "WITHOUT ROWID");
    // Those that they have yet to hear of.
    database_.run(
        "CREATE TABLE IF NOT EXISTS new_results (match TEXT NOT NULL, account TEXT NOT NULL, "
        "before INTEGER NOT NULL, gained INTEGER NOT NULL, PRIMARY KEY (account, match)) "
        "WITHOUT ROWID");
    database_.run(
        "CREATE TABLE IF NOT EXISTS won_scenarios (account TEXT NOT NULL, scenario TEXT NOT NULL, "
        "PRIMARY KEY (account, scenario)) WITHOUT ROWID");
}

void Results::count(const std::string& match, const std::string& user, std::int64_t experience) {
    // The book is read before it is changed, so "before" is the experience without this match. The
    // primary key refuses a second row while the first one waits.
    database_.run("INSERT INTO new_results VALUES (?, ?, ?, ?)",
                  {match, user, book_.amount(user, Goods::EXPERIENCE), experience});
    book_.change(user, {Goods::EXPERIENCE, "", experience}, {"match", match});
}

wire::MatchRedeemed Results::redeem(const std::string& match, const std::string& user,
                                    const std::string& scenario, const std::string& winner) {
    // Moves the row if it is still new. On a second call there is nothing to move or delete, and
    // IGNORE leaves the row in match_results as it was.
    database_.atomically([&] {
        database_.run(
            "INSERT OR IGNORE INTO match_results SELECT match, account, before, gained "
            "FROM new_results WHERE account = ? AND match = ?",
            {user, match});
        database_.run("DELETE FROM new_results WHERE account = ? AND match = ?", {user, match});
        // One that was over before there was a book brings nothing more.
        database_.run("INSERT OR IGNORE INTO match_results VALUES (?, ?, ?, 0)",
                      {match, user, book_.amount(user, Goods::EXPERIENCE)});
    });
    if (winner == user && !scenario.empty()) {
        database_.run("INSERT OR IGNORE INTO won_scenarios VALUES (?, ?)", {user, scenario});
    }
    // There is a row by now, moved, older or made up with 0 gained, so it is used without a check.
    const auto row = database_.row(
        "SELECT before, gained FROM match_results WHERE account = ? AND match = ?", {user, match});
    const auto& levels = newest<LevelTable>(versions_);
    const Level start = levels.at(row->number(0));
    // With 250 before and 100 gained, the message goes from the level at 250 to the level at 350,
    // even if the book holds more by now.
    const Level end = levels.at(row->number(0) + row->number(1));
    wire::MatchRedeemed result{.matchId = match,
                               .scenario = scenario,
                               .victory = winner == user,
                               .isTie = winner == quill::VictoryManager::TIE,
                               .expData = {{row->number(1), start.number, start.experience,
                                            start.needed, end.number, end.experience, end.needed}}};
    // They run in the order in which they were added, after the result is stored, and each sees
    // what the earlier ones wrote.
    for (const Completion& complete : completions_) complete(match, user, result);
    return result;
}

// False also for a match that was counted but not yet redeemed.
bool Results::isRedeemed(const std::string& match, const std::string& user) const {
    return database_
        .row("SELECT 1 FROM match_results WHERE account = ? AND match = ?", {user, match})
        .has_value();
}

std::vector<std::string> Results::wonScenarios(const std::string& user) const {
    std::vector<std::string> names;
    for (const Row& row :
         database_.rows("SELECT scenario FROM won_scenarios WHERE account = ?", {user})) {
        names.emplace_back(row.text(0));
    }
    return names;
}

// Adds up redeemed matches; what waits in new_results is left out.
std::int64_t Results::oldExperienceOf(const std::string& user) const {
    return database_.number("SELECT sum(gained) FROM match_results WHERE account = ?", {user});
}

json::object Results::levelOf(const std::string& user) const {
    // The book has the experience since count, so the level can rise before the match is redeemed.
    const Level level = newest<LevelTable>(versions_).at(book_.amount(user, Goods::EXPERIENCE));
    return {{"playerLevel", level.number}, {"playerExp", level.experience}};
}

}  // namespace server
