/*
 * Keeps matches in the database: a row for each, its events one by one while it runs, and a single
 * deflated log once it is over. add makes the row, append writes the events, and finish sets the
 * winner, packs the log and drops what has become too old. find reads either form, so its callers
 * needn't know which one a match is in. Steps that belong together run in one transaction.
 */
#include "server/matches/MatchStore.h"

#include <algorithm>

#include "platform/data/Deflate.h"
#include "server/storage/Database.h"
#include "wire/messages/Match.h"

namespace server {

namespace {

constexpr std::size_t LONGEST_LOG = 1 << 30;
constexpr std::string_view HIDDEN = "nobody";  // in the place of both players

std::vector<std::string> idsOf(const std::vector<Row>& rows) {
    std::vector<std::string> ids;
    for (const Row& row : rows) ids.push_back(row.text(0));
    return ids;
}

bool endsTurn(const json::object& event) {
    const quill::Received action = quill::Received(event).record("action");
    return wire::read<wire::Deed>(action).type == "endTurn";
}

MatchStore::Begin readBegin(std::string_view text) {
    return wire::read<MatchStore::Begin>(readKeptObject(text));
}

}  // namespace

MatchStore::MatchStore(Database& database) : database_(database) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS matches (number INTEGER PRIMARY KEY, id TEXT UNIQUE NOT NULL, "
        "player1 TEXT NOT NULL, player2 TEXT NOT NULL, begin TEXT NOT NULL, winner TEXT)");
    // With the winner as the second column, the index serves both the unfinished and the finished
    // matches of a player.
    database_.run("CREATE INDEX IF NOT EXISTS matches_by_player1 ON matches (player1, winner)");
    database_.run("CREATE INDEX IF NOT EXISTS matches_by_player2 ON matches (player2, winner)");
    database_.run(
        "CREATE TABLE IF NOT EXISTS match_events (match TEXT NOT NULL, number INTEGER NOT NULL, "
        "event TEXT NOT NULL, PRIMARY KEY (match, number)) WITHOUT ROWID");
    // The table's presence means that older finished matches have been packed. It is therefore
    // made in the same transaction as the packing: left behind by a broken run, it would keep the
    // rest from ever being packed.
    if (database_.row("SELECT 1 FROM sqlite_master WHERE name = 'match_logs'")) return;
    database_.atomically([this] {
        // The events of finished matches, each log as one piece that takes a tenth of the room.
        database_.run(
            "CREATE TABLE match_logs (match TEXT PRIMARY KEY, turns INTEGER NOT NULL, "
            "events BLOB NOT NULL)");
        const auto rows = database_.rows("SELECT id FROM matches WHERE winner IS NOT NULL");
        for (const std::string& id : idsOf(rows)) {
            try {
                pack(id);
            } catch (const Damaged&) {
                // One unreadable log must not keep the store from opening. Its row and events
                // stay, but neither find nor the players' lists show the match any more.
                hide(id);
            }
        }
    });
}

void MatchStore::add(std::string_view id, std::string_view player1, std::string_view player2,
                     Begin begin) {
    database_.run("INSERT INTO matches (id, player1, player2, begin) VALUES (?, ?, ?, ?)",
                  {id, player1, player2, platform::writeJson(wire::write(std::move(begin)))});
}

void MatchStore::append(std::string_view id, std::size_t number, const json::object& event,
                        const std::function<void()>& alongside) {
    database_.atomically([&] {
        // Match and number are the primary key, so a number that is used twice fails instead of
        // replacing an event.
        database_.run("INSERT INTO match_events (match, number, event) VALUES (?, ?, ?)",
                      {id, static_cast<std::int64_t>(number), platform::writeJson(event)});
        if (alongside) alongside();
    });
}

bool MatchStore::finish(std::string_view id, std::string_view winner) {
    bool isFirst = false;
    database_.atomically([&] {
        // Only the first call still finds the winner unset. A later one changes no row, returns
        // false and packs nothing, so callers can tell who came first.
        if (database_.run("UPDATE matches SET winner = ? WHERE id = ? AND winner IS NULL",
                          {winner, id}) == 0) {
            return;
        }
        isFirst = true;
        pack(id);
        const auto players =
            database_.row("SELECT player1, player2 FROM matches WHERE id = ?", {id});
        // Comes after the winner is set, as the match that has just ended must already count among
        // the finished ones.
        forgetOldest(players->text(0));
        forgetOldest(players->text(1));
    });
    return isFirst;
}

void MatchStore::pack(std::string_view id) {
    // The match has to exist and not be hidden, since the result is used without a check. Its
    // events must be read before they are deleted below.
    const Entry entry = *find(id);
    const json::array events(entry.events.begin(), entry.events.end());
    // One more than the ends, for the turn in which the match was over: 6 ends make 7 turns.
    const auto turns = std::ranges::count_if(entry.events, endsTurn) + 1;
    const platform::Bytes log = platform::deflate(platform::writeJson(events));
    database_.run("INSERT INTO match_logs VALUES (?, ?, ?)", {id, std::int64_t(turns), Blob{log}});
    database_.run("DELETE FROM match_events WHERE match = ?", {id});
}

/// The one that has just made way for a newer one, unless the other player is still offered it.
void MatchStore::forgetOldest(std::string_view player) {
    if (player.empty()) return;
    // Asks for one more than a player may have. Only if that one comes is there something to
    // forget, and since the newest stands first, it is the last in the list.
    const auto matches = finished(player, MOST_FINISHED + 1);
    if (matches.size() <= MOST_FINISHED) return;
    const std::string& oldest = matches.back();
    const auto row = database_.row("SELECT player1, player2 FROM matches WHERE id = ?", {oldest});
    const std::string other = row->text(row->text(0) == player ? 1 : 0);
    // While the other player's list still has it, the match stays. It goes when that player
    // finishes enough matches to push it out there too.
    if (!other.empty() && std::ranges::count(finished(other), oldest) > 0) return;
    database_.run("DELETE FROM matches WHERE id = ?", {oldest});
    database_.run("DELETE FROM match_logs WHERE match = ?", {oldest});
    database_.run("DELETE FROM match_events WHERE match = ?", {oldest});
}

std::optional<MatchStore::Entry> MatchStore::find(std::string_view id) const {
    const auto row =
        database_.row("SELECT begin FROM matches WHERE id = ? AND player1 <> ?", {id, HIDDEN});
    if (!row) return std::nullopt;
    Entry entry{std::string(id), readBegin(row->text(0)), {}};
    // pack moves the events from one table to the other, so only one of the two parts here finds
    // any.
    if (const auto log = database_.row("SELECT events FROM match_logs WHERE match = ?", {id})) {
        const auto text = platform::inflate(log->text(0), LONGEST_LOG);
        if (!text) throw Damaged(text.error().text);
        const json::value events = readKept(*text);
        for (const json::value& event : events.as_array()) {
            entry.events.push_back(event.as_object());
        }
    }
    // The order matters: LoggedMatch repeats the events just as they come.
    for (const Row& event :
         database_.rows("SELECT event FROM match_events WHERE match = ? ORDER BY number", {id})) {
        entry.events.push_back(readKeptObject(event.text(0)));
    }
    return entry;
}

void MatchStore::hide(std::string_view id) {
    // Filling both columns takes the match out of either player's lists, while find leaves it out
    // by player1 alone.
    database_.run("UPDATE matches SET player1 = ?2, player2 = ?2 WHERE id = ?1", {id, HIDDEN});
}

std::pair<MatchStore::Begin, std::int64_t> MatchStore::outline(std::string_view id) const {
    // The join gives no row for a match that hasn't been packed, so this throws for one that is
    // still running. The turns were counted by pack, which saves inflating the log.
    const auto row = database_.row(
        "SELECT begin, turns FROM matches JOIN match_logs ON match = id WHERE id = ?", {id});
    if (!row) throw Damaged("there is no log");
    return {readBegin(row->text(0)), row->number(1)};
}

std::string MatchStore::winnerOf(std::string_view id) const {
    const auto row = database_.row("SELECT winner FROM matches WHERE id = ?", {id});
    return row ? row->text(0) : "";
}

std::vector<std::string> MatchStore::unfinished(std::string_view player) const {
    return idsOf(database_.rows(
        "SELECT id FROM matches WHERE (player1 = ?1 OR player2 = ?1) AND winner IS NULL "
        "ORDER BY number",
        {player}));
}

// Sorted by when the matches were added, not by when they ended: one that began early and took
// long stands behind a later, shorter one.
std::vector<std::string> MatchStore::finished(std::string_view player, int most) const {
    return idsOf(database_.rows(
        "SELECT id FROM matches WHERE (player1 = ?1 OR player2 = ?1) AND winner IS NOT NULL "
        "ORDER BY number DESC LIMIT ?2",
        {player, std::int64_t(most)}));
}

}  // namespace server
