#pragma once

#include <string>

namespace server {

class Book;
class Database;
class Prizes;
class Results;
class Sockets;
class StartData;
class Versions;

/// The levels of the players, and what each of them brings. With the first one everybody begins;
/// accounts from before there was anything to own get theirs at their next login.
class Levels {
public:
    struct Host {
        Database& database;
        Book& book;
        Versions& versions;
        const Results& results;
    };
    Levels(const Host& host, Prizes& prizes, Sockets& sockets, StartData& startData);

    /// Gives the player what the levels bring that they have reached since the last time.
    void payUp(const std::string& account);

private:
    /// What everybody begins with.
    void welcome(const std::string& account);

    const Host host_;
    Prizes& prizes_;
};

}  // namespace server
