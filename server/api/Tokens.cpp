#include "server/api/Tokens.h"

#include <openssl/sha.h>

#include "platform/data/Encoding.h"
#include "platform/data/Random.h"
#include "platform/tween/Clock.h"
#include "server/storage/Database.h"

namespace server {

namespace {

constexpr std::size_t LENGTH = 40;
// Clients renew a token by logging in again as soon as it is refused.
constexpr std::int64_t LIFETIME_SECONDS = 30 * 24 * 3600;
// More devices than one player has.
constexpr int MOST_PER_ACCOUNT = 20;

// Nobody can guess a token, so nothing slower is needed.
std::string fingerprint(std::string_view token) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(token.data()), token.size(), digest);
    return platform::toHex({reinterpret_cast<const char*>(digest), sizeof(digest)});
}

}  // namespace

Tokens::Tokens(Database& database, const platform::Clock& clock)
    : database_(database), clock_(clock) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS tokens (number INTEGER PRIMARY KEY, fingerprint TEXT UNIQUE, "
        "account TEXT NOT NULL REFERENCES accounts, expires INTEGER NOT NULL)");
    database_.run("CREATE INDEX IF NOT EXISTS tokens_by_account ON tokens (account)");
}

std::string Tokens::make(std::string_view account) {
    const std::string token = platform::secretText(LENGTH);
    unkept_.erase(std::string(account));
    try {
        keep(account, token);
    } catch (const DiskFull&) {
        // They can look at least. When the server forgets it, the client renews it by itself.
        unkept_.emplace(account, fingerprint(token));
    }
    return token;
}

void Tokens::keep(std::string_view account, std::string_view token) {
    database_.run("INSERT INTO tokens (fingerprint, account, expires) VALUES (?, ?, ?)",
                  {fingerprint(token), account, now() + LIFETIME_SECONDS});
    database_.run(
        "DELETE FROM tokens WHERE account = ?1 AND (expires <= ?2 OR number <= "
        "(SELECT number FROM tokens WHERE account = ?1 ORDER BY number DESC LIMIT 1 OFFSET ?3))",
        {account, now(), MOST_PER_ACCOUNT});
}

void Tokens::end(std::string_view account, std::string_view token) {
    if (isUnkept(account, token)) unkept_.erase(std::string(account));
    database_.run("DELETE FROM tokens WHERE fingerprint = ? AND account = ?",
                  {fingerprint(token), account});
}

void Tokens::endAll(std::string_view account) {
    unkept_.erase(std::string(account));
    database_.run("DELETE FROM tokens WHERE account = ?", {account});
}

bool Tokens::isValid(std::string_view account, std::string_view token) {
    if (account.empty() || token.empty()) return false;
    if (isUnkept(account, token)) return true;
    return database_
        .row(
            "SELECT 1 FROM tokens JOIN accounts ON id = account "
            "WHERE fingerprint = ? AND account = ? AND expires > ?",
            {fingerprint(token), account, now()})
        .has_value();
}

bool Tokens::isUnkept(std::string_view account, std::string_view token) const {
    const auto found = unkept_.find(account);
    return found != unkept_.end() && found->second == fingerprint(token);
}

std::int64_t Tokens::now() const { return clock_.wallTime() / 1000; }

}  // namespace server
