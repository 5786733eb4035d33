#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace platform {
class Clock;
}

namespace server {

class Database;

/// What proves a client's account after its login. The database holds only what a token is known
/// by.
class Tokens {
public:
    Tokens(Database& database, const platform::Clock& clock);

    std::string make(std::string_view account);
    /// Ends one of them, or all.
    void end(std::string_view account, std::string_view token);
    void endAll(std::string_view account);
    bool isValid(std::string_view account, std::string_view token);

private:
    void keep(std::string_view account, std::string_view token);
    bool isUnkept(std::string_view account, std::string_view token) const;
    std::int64_t now() const;

    Database& database_;
    const platform::Clock& clock_;
    /// What the latest token of an account is known by that found the disk full.
    std::map<std::string, std::string, std::less<>> unkept_;
};

}  // namespace server
