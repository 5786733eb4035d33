#include "server/currencies/Boosts.h"

#include <algorithm>

#include "platform/tween/Clock.h"
#include "server/storage/Database.h"

namespace server {

Boosts::Boosts(Database& database, const platform::Clock& clock)
    : database_(database), clock_(clock) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS boosts (account TEXT PRIMARY KEY, ends INTEGER NOT NULL) "
        "WITHOUT ROWID");
}

std::int64_t Boosts::secondsLeft(const std::string& account) const {
    const std::int64_t ends =
        database_.number("SELECT ends FROM boosts WHERE account = ?", {account});
    return std::max<std::int64_t>(0, ends - clock_.wallTime() / 1000);
}

void Boosts::extend(const std::string& account, std::int64_t hours) {
    const std::int64_t ends = clock_.wallTime() / 1000 + secondsLeft(account) + hours * 3600;
    database_.run("INSERT OR REPLACE INTO boosts VALUES (?, ?)", {account, ends});
}

}  // namespace server
