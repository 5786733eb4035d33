#pragma once

#include <cstdint>
#include <string>

namespace platform {
class Clock;
}

namespace server {

class Database;

/// Who gets twice the points for their matches, and for how long.
class Boosts {
public:
    Boosts(Database& database, const platform::Clock& clock);

    void extend(const std::string& account, std::int64_t hours);
    std::int64_t secondsLeft(const std::string& account) const;
    int factorFor(const std::string& account) const { return secondsLeft(account) > 0 ? 2 : 1; }

private:
    Database& database_;
    const platform::Clock& clock_;
};

}  // namespace server
