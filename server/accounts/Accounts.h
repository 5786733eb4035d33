#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {
class Clock;
}

namespace server {

class Database;

struct Account {
    std::string id;
    std::int64_t created;  // seconds since 1970
    // Empty while there is none.
    std::string name;
    std::string email;
    /// Hashes. A device account begins with the password of its device alone.
    std::string password;
    std::string devicePassword;
};

/// Who plays here. Names and e-mail addresses are unique, whatever the case of their letters, and
/// no two names look alike.
class Accounts {
public:
    Accounts(Database& database, const platform::Clock& clock);

    std::optional<Account> find(std::string_view id);
    std::optional<Account> findByName(std::string_view name);
    std::optional<Account> findByEmail(std::string_view email);
    /// Whether somebody else has a name that looks like this one, or had it a short while ago.
    bool isTaken(std::string_view name, std::string_view forWhom = {});

    /// Gives the account its id and keeps it; none when its name or e-mail address is taken.
    std::optional<Account> add(Account account);
    /// False when another account has it.
    bool setName(std::string_view id, std::string_view name);
    bool setEmail(std::string_view id, std::string_view email);
    /// False when the account has a password already.
    bool setPassword(std::string_view id, std::string_view hash);

private:
    std::optional<Account> findBy(std::string_view sql, std::string_view value);

    Database& database_;
    const platform::Clock& clock_;
};

}  // namespace server
