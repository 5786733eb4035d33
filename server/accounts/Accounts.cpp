#include "server/accounts/Accounts.h"

#include "platform/data/Random.h"
#include "platform/tween/Clock.h"
#include "server/storage/Database.h"

namespace server {

namespace {

// Drawn at random, so that an id from a server that has lost its memory is never somebody else's.
std::string makeId() {
    return platform::secretText(1, "123456789") + platform::secretText(14, "0123456789");
}

}  // namespace

Accounts::Accounts(Database& database, const platform::Clock& clock)
    : database_(database), clock_(clock) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS accounts (id TEXT PRIMARY KEY, created INTEGER NOT NULL, "
        "name TEXT UNIQUE COLLATE NOCASE, email TEXT UNIQUE COLLATE NOCASE, password TEXT, "
        "device_password TEXT) WITHOUT ROWID");
    database_.run(
        "CREATE INDEX IF NOT EXISTS accounts_by_letters ON accounts "
        "(replace(name, ' ', '') COLLATE NOCASE)");
}

std::optional<Account> Accounts::findBy(std::string_view sql, std::string_view value) {
    if (value.empty()) return std::nullopt;
    const auto row = database_.row(sql, {value});
    if (!row) return std::nullopt;
    return Account{row->text(0), row->number(1), row->text(2),
                   row->text(3), row->text(4),   row->text(5)};
}

std::optional<Account> Accounts::find(std::string_view id) {
    return findBy("SELECT * FROM accounts WHERE id = ?", id);
}

std::optional<Account> Accounts::findByName(std::string_view name) {
    // Some older names differ by blanks alone.
    if (auto account = findBy("SELECT * FROM accounts WHERE name = ?", name)) return account;
    return findBy(
        "SELECT * FROM accounts WHERE replace(name, ' ', '') = replace(?, ' ', '') COLLATE NOCASE",
        name);
}

std::optional<Account> Accounts::findByEmail(std::string_view email) {
    return findBy("SELECT * FROM accounts WHERE email = ?", email);
}

std::optional<Account> Accounts::add(Account account) {
    if (findByName(account.name)) return std::nullopt;
    account.id = makeId();
    account.created = clock_.wallTime() / 1000;
    const int added =
        database_.run("INSERT OR IGNORE INTO accounts VALUES (?, ?, ?, ?, ?, ?)",
                      {account.id, account.created, orNull(account.name), orNull(account.email),
                       orNull(account.password), orNull(account.devicePassword)});
    if (added == 0) return std::nullopt;
    return account;
}

bool Accounts::setName(std::string_view id, std::string_view name) {
    const auto namesake = findByName(name);
    if (namesake && namesake->id != id) return false;
    return database_.run("UPDATE OR IGNORE accounts SET name = ? WHERE id = ?", {name, id}) > 0;
}

bool Accounts::setEmail(std::string_view id, std::string_view email) {
    return database_.run("UPDATE OR IGNORE accounts SET email = ? WHERE id = ?", {email, id}) > 0;
}

bool Accounts::setPassword(std::string_view id, std::string_view hash) {
    return database_.run("UPDATE accounts SET password = ? WHERE id = ? AND password IS NULL",
                         {hash, id}) > 0;
}

}  // namespace server
