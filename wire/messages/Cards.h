#pragma once

#include "wire/Record.h"

/// Cards, and writing and scraping single ones. A refusal has an "error" instead of all else.
namespace wire {

/// Cards that have come: one copy more of each in the list, then how many there are now.
struct CardUpdates {
    std::vector<std::string> cards;
    quill::OrderedMap<std::int32_t> updates;
};
BOOST_DESCRIBE_STRUCT(CardUpdates, (), (cards, updates))

struct CardCrafted {
    static constexpr const char* ROUTE = "craftResultCP";
    std::string cardName;
    std::int64_t quantity = 0;  // that the player has now
};
BOOST_DESCRIBE_STRUCT(CardCrafted, (), (cardName, quantity))

struct CraftCard {
    static constexpr const char* ROUTE = "craftCardCP";
    using Answer = CardCrafted;
    std::string cardName;
    std::optional<std::int32_t> forPrice;  // as shown to the player
    bool useSilverExchange = false;        // for the points that the player lacks
};
BOOST_DESCRIBE_STRUCT(CraftCard, (), (cardName, forPrice, useSilverExchange))

struct CardDisenchanted {
    static constexpr const char* ROUTE = "disenchantResultCP";
    std::string cardName;
    std::int64_t quantity = 0;
    std::int32_t total = 0;  // points for it
    bool isCP = true;
};
BOOST_DESCRIBE_STRUCT(CardDisenchanted, (), (cardName, quantity, total, isCP))

struct DisenchantCard {
    static constexpr const char* ROUTE = "disenchantCardCP";
    using Answer = CardDisenchanted;
    std::string cardName;
    std::int32_t forPrice = 0;
};
BOOST_DESCRIBE_STRUCT(DisenchantCard, (), (cardName, forPrice))

struct CardsCleanedUp {
    static constexpr const char* ROUTE = "cleanupResultCP";
    std::int64_t earned = 0;  // points
    std::int64_t cardCount = 0;
    bool isCP = true;
};
BOOST_DESCRIBE_STRUCT(CardsCleanedUp, (), (earned, cardCount, isCP))

/// Scrapes all copies that nobody can use.
using CleanupCards = Bare<"cleanupCardsCP", CardsCleanedUp>;

}  // namespace wire
