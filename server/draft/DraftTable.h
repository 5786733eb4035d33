#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "server/matches/DeckBook.h"

namespace platform {
class Random;
}

namespace server {

/// Cards of which one is taken, so many times.
struct Offer {
    std::vector<std::string> cards;  // none: the deck is complete
    std::int32_t copies = 1;
};

/// What is handed to players who build a deck for a tournament: choices between cards of like worth
/// that go together with what was taken. The ready-made decks tell which do.
class DraftTable {
public:
    explicit DraftTable(const json::object& tables);

    /// Factions that weren't chosen yet.
    std::vector<std::string> offerTeams(const std::vector<std::string>& chosen,
                                        platform::Random& random) const;
    Offer offerCards(const Deck& deck, platform::Random& random) const;

    /// Builds the rest of the deck by itself.
    void complete(Deck& deck, std::size_t teams, platform::Random& random) const;
    /// The card that does most for the deck, as far as its numbers tell.
    const std::string& best(const Offer& offer, const Deck& deck) const;

private:
    struct Card {
        std::string name;
        std::string team;  // empty for a neutral one
        std::string category;
        std::int32_t cost = 0;
        bool isProud = false;  // and suffers no second faction
        double worth = 0;      // in points of attack damage
    };
    /// The cards of a ready-made deck.
    using Plan = std::set<std::string>;

    void readCards(const json::object& tables);
    std::vector<const Card*> candidates(const Deck& deck, std::string_view category,
                                        std::int32_t copies) const;
    /// How much each plan has in common with the deck, from 0 to 1.
    std::vector<double> plansOf(const Deck& deck) const;

    std::map<std::string, Card> cards_;
    std::vector<std::string> teams_;
    std::vector<Plan> plans_;
    std::int32_t deckSize_ = 0;
    std::int32_t mostCopies_ = 0;
};

}  // namespace server
