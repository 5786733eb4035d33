/*
 * Writes accounts and their login tokens straight into a server's database file, without asking a
 * server.
 */
#include "labs/load/Accounts.h"

#include <chrono>

#include "platform/tween/Clock.h"
#include "server/accounts/Accounts.h"
#include "server/api/Tokens.h"
#include "server/storage/Database.h"

std::vector<KnownAccount> makeAccounts(const std::filesystem::path& file, int count) {
    using namespace std::chrono;
    server::Database database(file);
    const auto today = system_clock::now().time_since_epoch();
    const platform::Clock clock(duration_cast<milliseconds>(today).count());
    server::Accounts accounts(database, clock);
    server::Tokens tokens(database, clock);
    std::vector<KnownAccount> known;
    // One transaction for all: no account is stored without its token, and the file isn't
    // committed to anew for each of them.
    database.atomically([&] {
        for (int i = 0; i < count; ++i) {
            const std::string id = accounts.add({})->id;
            known.push_back({id, tokens.make(id)});
        }
    });
    return known;
}
