#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/JsonFwd.h"

namespace platform {
class Random;
}

namespace server {

/// A ready-made deck.
struct Deck {
    std::string id;
    std::vector<std::string> teams;
    std::vector<std::string> cards;  // each as often as it is in the deck
    std::string castle;
    bool isForComputer = false;  // players don't see it
};

/// The ready-made decks of a content version.
class DeckBook {
public:
    explicit DeckBook(const json::object& tables);

    /// Null for an unknown name.
    const Deck* find(std::string_view id) const;
    /// What players of the faction mostly have; any deck when the faction has none.
    const Deck* ofTeam(std::string_view team) const;
    /// Any deck of the faction, or of all factions without one; not the named one if there are
    /// others.
    const Deck* draw(std::string_view team, std::string_view notThis,
                     platform::Random& random) const;
    const std::vector<Deck>& all() const { return decks_; }

private:
    std::vector<Deck> decks_;
};

}  // namespace server
