#include "server/belongings/Book.h"

#include <algorithm>

#include "platform/tween/Clock.h"
#include "server/storage/Database.h"

namespace server {

Book::Book(Database& database, const platform::Clock& clock) : database_(database), clock_(clock) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS book (number INTEGER PRIMARY KEY, time INTEGER NOT NULL, "
        "account TEXT NOT NULL, kind TEXT NOT NULL, name TEXT NOT NULL, amount INTEGER NOT NULL, "
        "why TEXT NOT NULL, act TEXT NOT NULL)");
    // The sums of these rows, to have them at once.
    database_.run(
        "CREATE TABLE IF NOT EXISTS belongings (account TEXT NOT NULL, kind TEXT NOT NULL, "
        "name TEXT NOT NULL, amount INTEGER NOT NULL CHECK (amount >= 0), "
        "PRIMARY KEY (account, kind, name)) WITHOUT ROWID");
}

void Book::change(const std::string& account, Some what, const Cause& cause) {
    const std::int64_t owned = amount(account, what.kind, what.name);
    // Clients can't count any further, and would show a debt.
    what.amount = std::min(what.amount, INT32_MAX - owned);
    if (what.amount == 0) return;
    database_.atomically([&] {
        if (owned + what.amount < 0) throw TooLittle();
        database_.run(
            "INSERT INTO book (time, account, kind, name, amount, why, act) "
            "VALUES (?, ?, ?, ?, ?, ?, ?)",
            {clock_.wallTime() / 1000, account, what.kind, what.name, what.amount, cause.why,
             cause.act});
        database_.run("INSERT OR IGNORE INTO belongings VALUES (?, ?, ?, 0)",
                      {account, what.kind, what.name});
        database_.run(
            "UPDATE belongings SET amount = amount + ? WHERE account = ? AND kind = ? AND name = ?",
            {what.amount, account, what.kind, what.name});
    });
    const Untold change{account, what.kind};
    untold_.insert(change);
    database_.afterwards([this, change] {
        if (untold_.erase(change) == 0) return;
        for (const auto& function : changed_) function(change.first, change.second);
    });
}

std::int64_t Book::amount(const std::string& account, std::string_view kind,
                          std::string_view name) const {
    return database_.number(
        "SELECT amount FROM belongings WHERE account = ? AND kind = ? AND name = ?",
        {account, kind, name});
}

std::map<std::string, std::int64_t> Book::all(const std::string& account,
                                              std::string_view kind) const {
    std::map<std::string, std::int64_t> owned;
    for (const Row& row : database_.rows(
             "SELECT name, amount FROM belongings WHERE account = ? AND kind = ? AND amount > 0",
             {account, kind})) {
        owned.emplace(row.text(0), row.number(1));
    }
    return owned;
}

}  // namespace server
