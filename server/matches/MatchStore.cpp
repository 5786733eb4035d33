#include "server/matches/MatchStore.h"

#include "platform/data/Json.h"
#include "server/storage/Database.h"

namespace server {

MatchStore::MatchStore(Database& database) : database_(database) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS matches (number INTEGER PRIMARY KEY, id TEXT UNIQUE NOT NULL, "
        "player1 TEXT NOT NULL, player2 TEXT NOT NULL, begin TEXT NOT NULL, winner TEXT)");
    database_.run("CREATE INDEX IF NOT EXISTS matches_by_player1 ON matches (player1, winner)");
    database_.run("CREATE INDEX IF NOT EXISTS matches_by_player2 ON matches (player2, winner)");
    database_.run(
        "CREATE TABLE IF NOT EXISTS match_events (match TEXT NOT NULL, number INTEGER NOT NULL, "
        "event TEXT NOT NULL, PRIMARY KEY (match, number)) WITHOUT ROWID");
}

void MatchStore::add(std::string_view id, std::string_view player1, std::string_view player2,
                     const json::object& begin) {
    database_.run("INSERT INTO matches (id, player1, player2, begin) VALUES (?, ?, ?, ?)",
                  {id, player1, player2, platform::writeJson(begin)});
}

void MatchStore::append(std::string_view id, std::size_t number, const json::object& event) {
    database_.run("INSERT INTO match_events (match, number, event) VALUES (?, ?, ?)",
                  {id, static_cast<std::int64_t>(number), platform::writeJson(event)});
}

void MatchStore::finish(std::string_view id, std::string_view winner) {
    database_.run("UPDATE matches SET winner = ? WHERE id = ? AND winner IS NULL", {winner, id});
}

std::optional<MatchStore::Entry> MatchStore::find(std::string_view id) const {
    const auto row = database_.row("SELECT begin FROM matches WHERE id = ?", {id});
    if (!row) return std::nullopt;
    Entry entry{std::string(id), platform::parseJson(row->text(0))->get_object(), {}};
    for (const Row& event :
         database_.rows("SELECT event FROM match_events WHERE match = ? ORDER BY number", {id})) {
        entry.events.push_back(platform::parseJson(event.text(0))->get_object());
    }
    return entry;
}

namespace {

std::vector<std::string> idsOf(const std::vector<Row>& rows) {
    std::vector<std::string> ids;
    for (const Row& row : rows) ids.push_back(row.text(0));
    return ids;
}

}  // namespace

std::vector<std::string> MatchStore::unfinished(std::string_view player) const {
    return idsOf(database_.rows(
        "SELECT id FROM matches WHERE (player1 = ?1 OR player2 = ?1) AND winner IS NULL "
        "ORDER BY number",
        {player}));
}

std::vector<std::string> MatchStore::finished(std::string_view player, int most) const {
    return idsOf(database_.rows(
        "SELECT id FROM matches WHERE (player1 = ?1 OR player2 = ?1) AND winner IS NOT NULL "
        "ORDER BY number DESC LIMIT ?2",
        {player, std::int64_t(most)}));
}

}  // namespace server
