#include "server/accounts/Accounts.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>

#include "platform/data/Random.h"
#include "platform/tween/Clock.h"
#include "server/storage/Database.h"

namespace server {

namespace {

// Drawn at random, so that an id from a server that has lost its memory is never somebody else's.
std::string makeId() {
    return platform::secretText(1, "123456789") + platform::secretText(14, "0123456789");
}

// Friends may still know somebody by a name that they have given up.
constexpr std::int64_t SECONDS_KEPT = 30 * 24 * 3600;

// In most letters nobody can tell "WiIIiam" from "William".
struct Look {
    char letter;
    char like;
};
constexpr Look LOOKS[] = {{'i', 'l'}, {'1', 'l'}, {'0', 'o'}};

std::string lookOf(std::string_view name) {
    std::string look;
    for (const char letter : name) {
        if (letter == ' ') continue;
        const char small = letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter;
        const auto* found = std::ranges::find(LOOKS, small, &Look::letter);
        look += found == std::end(LOOKS) ? small : found->like;
    }
    return look;
}

/// The same for a column.
std::string lookOfColumn() {
    std::string sql = "replace(lower(name), ' ', '')";
    for (const auto& [letter, like] : LOOKS) {
        sql = fmt::format("replace({}, '{}', '{}')", sql, letter, like);
    }
    return sql;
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
    database_.run("CREATE INDEX IF NOT EXISTS accounts_by_look ON accounts (" + lookOfColumn() +
                  ")");
    // The last one of each account.
    database_.run(
        "CREATE TABLE IF NOT EXISTS former_names (account TEXT PRIMARY KEY REFERENCES accounts, "
        "look TEXT NOT NULL, expires INTEGER NOT NULL) WITHOUT ROWID");
    database_.run("CREATE INDEX IF NOT EXISTS former_looks ON former_names (look)");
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
    // Some older ones end with a blank.
    return findBy(
        "SELECT * FROM accounts WHERE email IN (?1, trim(?1), trim(?1) || ' ') "
        "ORDER BY email != ?1",
        email);
}

bool Accounts::isTaken(std::string_view name, std::string_view forWhom) {
    if (name.empty()) return false;
    static const std::string SAME =
        "SELECT 1 FROM accounts WHERE id != ? AND " + lookOfColumn() + " = ?";
    const std::string look = lookOf(name);
    return database_.row(SAME, {forWhom, look}) ||
           database_.row(
               "SELECT 1 FROM former_names WHERE account != ? AND look = ? AND expires > ?",
               {forWhom, look, clock_.wallTime() / 1000});
}

std::optional<Account> Accounts::add(Account account) {
    if (isTaken(account.name)) return std::nullopt;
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
    const auto account = find(id);
    if (!account || isTaken(name, id)) return false;
    bool isSet = false;
    database_.atomically([&] {
        isSet =
            database_.run("UPDATE OR IGNORE accounts SET name = ? WHERE id = ?", {name, id}) > 0;
        if (!isSet || account->name.empty() || lookOf(account->name) == lookOf(name)) return;
        database_.run("INSERT OR REPLACE INTO former_names VALUES (?, ?, ?)",
                      {id, lookOf(account->name), clock_.wallTime() / 1000 + SECONDS_KEPT});
    });
    return isSet;
}

bool Accounts::setEmail(std::string_view id, std::string_view email) {
    return database_.run("UPDATE OR IGNORE accounts SET email = ? WHERE id = ?", {email, id}) > 0;
}

bool Accounts::setPassword(std::string_view id, std::string_view hash) {
    return database_.run("UPDATE accounts SET password = ? WHERE id = ? AND password IS NULL",
                         {hash, id}) > 0;
}

}  // namespace server
