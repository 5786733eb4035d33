#pragma once

#include "wire/Record.h"

/// The player's decks.
namespace wire {

struct DeckSaved {
    static constexpr const char* ROUTE = "saveDeckResult";
    std::string deckId;
    std::optional<std::int64_t> saves;
    TextIfAny error;  // "invalid_deck", "invalid_name" or "changed" for good
    std::optional<bool> isGone;
    std::optional<json::object>
        missing;  // cards in the deck of which the player has fewer, and how many
};
BOOST_DESCRIBE_STRUCT(DeckSaved, (), (deckId, saves, error, isGone, missing))

/// Waits on the device until the server has answered.
struct SaveDeck {
    static constexpr const char* ROUTE = "saveDeck";
    using Answer = DeckSaved;
    std::string label;
    std::string deckId;
    std::optional<std::vector<std::string>> cardList;
    std::vector<std::string> teams;
    std::optional<std::int32_t> saves;  // how often it was saved, as far as this device knows
};
BOOST_DESCRIBE_STRUCT(SaveDeck, (), (label, deckId, cardList, teams, saves))

struct DeckCreated {
    static constexpr const char* ROUTE = "createDeckResult";
    std::string deckId;
    json::object deckObj;
};
BOOST_DESCRIBE_STRUCT(DeckCreated, (), (deckId, deckObj))

struct CreateDeck {
    static constexpr const char* ROUTE = "createDeck";
    using Answer = DeckCreated;
    bool standardMode = false;
    std::vector<std::string> teams;
};
BOOST_DESCRIBE_STRUCT(CreateDeck, (), (standardMode, teams))

struct DeckDeleted {
    static constexpr const char* ROUTE = "deleteDeckResult";
    std::string deckId;
};
BOOST_DESCRIBE_STRUCT(DeckDeleted, (), (deckId))

struct DeleteDeck {
    static constexpr const char* ROUTE = "deleteDeck";
    using Answer = DeckDeleted;
    std::string deckId;
};
BOOST_DESCRIBE_STRUCT(DeleteDeck, (), (deckId))

struct CastleSet {
    static constexpr const char* ROUTE = "setCastleResult";
    std::string deckId;
    std::string castleName;
};
BOOST_DESCRIBE_STRUCT(CastleSet, (), (deckId, castleName))

/// How the castle looks that defends the deck.
struct UpdateCastle {
    static constexpr const char* ROUTE = "updateCastle";
    using Answer = CastleSet;
    std::string deckId;
    std::string castleName;
};
BOOST_DESCRIBE_STRUCT(UpdateCastle, (), (deckId, castleName))

}  // namespace wire
