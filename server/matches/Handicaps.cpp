#include "server/matches/Handicaps.h"

#include <algorithm>

#include "server/matches/MatchNews.h"
#include "server/matches/Room.h"
#include "server/matches/computer/Planner.h"
#include "server/storage/Database.h"

namespace server {

Handicaps::Handicaps(Database& database, MatchNews& news) : database_(database) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS handicaps (account TEXT PRIMARY KEY, steps INTEGER NOT NULL) "
        "WITHOUT ROWID");
    news.whenOver([this](Room& room) { onOver(room); });
}

int Handicaps::of(const std::string& account) const {
    const auto row = database_.row("SELECT steps FROM handicaps WHERE account = ?", {account});
    return row ? int(row->number(0)) : MOST_HANDICAP;
}

void Handicaps::onOver(Room& room) {
    if (!room.scenario().empty() || !room.counts()) return;
    for (const std::string& account : room.people()) {
        // Or one would throw some matches away before those where more is at stake.
        if (room.winner() != account && room.isGivenUp()) continue;
        const int steps = of(account) + (room.winner() == account ? -1 : 1);
        database_.run("INSERT OR REPLACE INTO handicaps VALUES (?, ?)",
                      {account, std::int64_t(std::clamp(steps, 0, MOST_HANDICAP))});
    }
}

}  // namespace server
