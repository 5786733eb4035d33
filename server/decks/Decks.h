#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/JsonFwd.h"
#include "wire/messages/Decks.h"

namespace server {

class Acts;
class Book;
class Database;
class StartData;
class Versions;
struct Act;

/// A deck that a player has built.
struct OwnDeck {
    std::string id;
    std::string account;
    std::string label;
    std::string castle;
    bool isStandardMode = true;
    std::vector<std::string> teams;  // factions, the main one first
    std::vector<std::string> cards;  // each as often as it is in the deck
    std::int64_t saves = 0;          // how often its player has changed it
};

/// The decks of all players. One holds only what its player owns, and what the rules allow.
class Decks {
public:
    Decks(Database& database, Book& book, Versions& versions, Acts& acts, StartData& startData);

    /// None when the player has no such deck, or it can't be played.
    std::optional<OwnDeck> playable(const std::string& account, const std::string& id);
    /// Gives the player a deck with those of these cards that they own. Their client names one
    /// without a label.
    void add(const std::string& account, std::vector<std::string> teams,
             std::vector<std::string> cards, const std::string& label = {});
    /// The player has only so many copies of the card left.
    void trim(const std::string& account, std::string_view card, std::int64_t copies);

private:
    wire::DeckSaved save(const Act& act, const wire::SaveDeck& wish);
    wire::DeckCreated create(const Act& act, const wire::CreateDeck& wish);
    wire::DeckDeleted remove(const Act& act, const wire::DeleteDeck& wish);
    wire::CastleSet setCastle(const Act& act, const wire::UpdateCastle& wish);

    std::vector<OwnDeck> all(const std::string& account);
    std::optional<OwnDeck> find(const std::string& id);
    /// Throws a Refusal when the deck is somebody else's.
    OwnDeck ownOf(const Act& act, const std::string& deckId);
    void insert(const OwnDeck& deck);
    /// Decks that come as they are bring their places, or the next one that the player buys would
    /// be of no use.
    void makeRoom(const std::string& account);
    void setCards(const OwnDeck& deck);
    bool isAllowed(const OwnDeck& deck);
    /// Of the cards that the player has too few of for the deck, those that they have.
    json::object missing(const OwnDeck& deck) const;

    Database& database_;
    Book& book_;
    Versions& versions_;
};

}  // namespace server
