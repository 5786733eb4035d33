/*
 * Keeps a number of steps for each account, which tells how gently the computer plays, and moves
 * it when a match is over. The constructor makes the table and signs up onOver, which reads the
 * old number, lets after work out the new one and writes it back.
 */
#include "server/matches/Handicaps.h"

#include <algorithm>

#include "rules/state/match/MatchData.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "server/matches/MatchNews.h"
#include "server/matches/Room.h"
#include "server/matches/computer/Planner.h"
#include "server/storage/Database.h"

namespace server {

namespace {

std::int32_t castleOf(Room& room, std::string_view player) {
    for (const quill::Piece& building : room.state().getBuildings()) {
        if (building->name() == "castle" && building->owner() == player) return building->health();
    }
    // Without a castle the match counts as a close one, with the smallest change.
    return 0;
}

}  // namespace

Handicaps::Handicaps(Database& database, MatchNews& news) : database_(database) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS handicaps (account TEXT PRIMARY KEY, steps INTEGER NOT NULL) "
        "WITHOUT ROWID");
    // The callback holds this, so the object must stay in place while the news can still call it.
    news.whenOver([this](Room& room) { onOver(room); });
}

int Handicaps::of(const std::string& account) const {
    const auto row = database_.row("SELECT steps FROM handicaps WHERE account = ?", {account});
    return row ? int(row->number(0)) : MOST_HANDICAP;
}

int Handicaps::after(int steps, bool isWon, std::int32_t castle) {
    constexpr std::int32_t CLEARLY = 5, UNTOUCHED = 9;
    const int change = castle >= UNTOUCHED ? 3 : castle >= CLEARLY ? 2 : 1;
    // From 4 steps, a win with 6 health left takes 2 off and gives 2; a loss to a castle with 9
    // left adds 3, up to MOST_HANDICAP.
    return std::clamp(isWon ? steps - change : steps + change, 0, MOST_HANDICAP);
}

void Handicaps::onOver(Room& room) {
    if (!room.scenario().empty()) return;
    for (const std::string& account : room.people()) {
        if (!room.counts(account)) continue;
        // Or one would throw some matches away before those where more is at stake.
        if (!room.isPlayedBy(account)) continue;
        // Giving up never makes the computer gentler, but the winner of such a match still gets a
        // stronger one.
        if (room.winner() != account && room.isGivenUp()) continue;
        const int steps =
            after(of(account), room.winner() == account, castleOf(room, room.winner()));
        database_.run("INSERT OR REPLACE INTO handicaps VALUES (?, ?)",
                      {account, std::int64_t(steps)});
    }
}

}  // namespace server
