#pragma once

#include <string>

namespace server {

class Book;
class Decks;
class Rewards;
class StartData;
class Versions;
struct Cause;

/// The factions that players have. Each brings its first cards, and a deck made of them.
class Factions {
public:
    Factions(Book& book, Decks& decks, Versions& versions, Rewards& rewards, StartData& startData);

    /// Nothing changes for whoever has it already. Their client celebrates what `isShown`.
    void join(const std::string& account, const std::string& faction, const Cause& cause,
              bool isShown);
    bool exists(const std::string& faction) const;

private:
    Book& book_;
    Decks& decks_;
    Versions& versions_;
    Rewards& rewards_;
};

}  // namespace server
