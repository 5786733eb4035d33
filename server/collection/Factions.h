#pragma once

#include <string>

namespace server {

class Book;
class Database;
class Decks;
class Peer;
class Sockets;
class StartData;
class Versions;
struct Cause;

/// The factions that players have. Each brings its first cards, and a deck made of them.
class Factions {
public:
    Factions(Database& database, Book& book, Decks& decks, Versions& versions, Sockets& sockets,
             StartData& startData);

    /// Nothing changes for whoever has it already. Their client celebrates what `isShown`, and hears
    /// of it after each login until it has begun anew.
    void join(const std::string& account, const std::string& faction, const Cause& cause,
              bool isShown);
    bool exists(const std::string& faction) const;

private:
    void tell(Peer& peer, const std::string& faction) const;

    Database& database_;
    Book& book_;
    Decks& decks_;
    Versions& versions_;
    Sockets& sockets_;
};

}  // namespace server
