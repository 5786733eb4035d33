#pragma once

#include <string>
#include <vector>

namespace server {

class Book;
class Database;
class Decks;
class Sockets;
class StartData;
class Versions;
struct Cause;

/// The factions that players have. Each brings its first cards, and a deck made of them.
class Factions {
public:
    Factions(Database& database, Book& book, Decks& decks, Versions& versions, Sockets& sockets,
             StartData& startData);

    /// Nothing changes for whoever has it already. Their client celebrates what `isShown`.
    void join(const std::string& account, const std::string& faction, const Cause& cause,
              bool isShown);
    bool exists(const std::string& faction) const;

private:
    void show(const std::string& account, const std::string& faction,
              const std::vector<std::string>& cards);

    Database& database_;
    Book& book_;
    Decks& decks_;
    Versions& versions_;
    Sockets& sockets_;
};

}  // namespace server
