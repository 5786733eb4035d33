#pragma once

#include <string>

namespace platform {
class Clock;
}

namespace server {

class Book;
class Boosts;
class Database;
class Levels;
class MatchNews;
class Results;
class Room;
class Sockets;
class Versions;

/// Gives players points and experience for a match when it ends, and tells them of the points.
class MatchPay {
public:
    struct Host {
        Database& database;
        Book& book;
        Versions& versions;
        Sockets& sockets;
        const platform::Clock& clock;
        Results& results;
    };
    MatchPay(const Host& host, Levels& levels, Boosts& boosts, MatchNews& news);

private:
    struct Worth {
        std::int32_t points = 0;
        std::int32_t experience = 0;
    };

    Worth worthOf(Room& room, const std::string& account);
    void pay(Room& room, const std::string& account);
    void payPoints(const std::string& account, const std::string& match, std::int32_t points);
    /// How much of it the player may still earn today, by the table of what they have.
    std::int32_t allowed(const char* table, const std::string& account, std::int32_t amount,
                         std::int32_t mostADay);

    const Host host_;
    Levels& levels_;
    Boosts& boosts_;
};

}  // namespace server
