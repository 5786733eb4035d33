#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/data/Random.h"
#include "server/matches/DeckBook.h"
#include "server/matches/MatchNews.h"

namespace server {
class Quest;
}

namespace lab {

/// What was done in whole matches that the computer has played with the ready-made decks, for
/// players whose own matches are only drawn.
class Memories {
public:
    /// With each deck `matches` are played, or two more.
    explicit Memories(int matches);

    using Deeds = std::vector<server::Deed>;
    /// One match with that deck.
    const Deeds& any(std::size_t deck, platform::Random& dice) const;
    const server::Deck& deck(std::size_t number) const { return book_.all()[number]; }
    std::size_t decks() const { return matches_.size(); }
    /// The one that does most for the quest.
    std::size_t bestFor(const server::Quest& quest) const;

private:
    void play(std::size_t first, std::size_t second, std::uint64_t seed);

    server::DeckBook book_;
    std::vector<std::vector<Deeds>> matches_;  // by deck
};

}  // namespace lab
