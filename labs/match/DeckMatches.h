#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "labs/match/CardWorth.h"
#include "labs/match/QuickMatch.h"
#include "rules/state/cards/Spell.h"

namespace lab {

inline constexpr int COPIES = 3;  // of a card in a deck

/// The cards that players build decks of.
using Cards = std::map<std::string, quill::Spell>;

Cards findCards(const json::object& tables);
bool mayJoin(const quill::Spell& card, const std::vector<std::string>& teams);

/// Of the cards that seem best. `taste` is by how much players differ in that.
server::Deck buildDeck(const Cards& cards, const std::vector<std::string>& teams, std::size_t size,
                       const CardWorth& worth, platform::Random& dice, double taste = 0);

/// Lets players with all kinds of good decks play each other.
CardWorth learnCards(const SharedContent& content, int matches, std::uint64_t seed);

/// The best first.
std::vector<std::string> sortCards(const Cards& cards, const CardWorth& worth);
/// What a copy of each card adds to the victories of 100, and how sure that is.
void printCards(const Cards& cards, const CardWorth& worth);

std::map<std::string, int> countCopies(const std::vector<std::string>& cards);
std::vector<std::string> listCopies(const std::map<std::string, int>& copies);

struct Outcome {
    int won = -1;  // or 0 or 1
    std::int32_t turns = 0;
};

/// Two players who take what looks best, without a thought of each other. The number decides
/// chance, and who begins.
Outcome playDecks(const SharedContent& content, const server::Deck& deck, const server::Deck& other,
                  int number);

/// In the order of their numbers, whoever is ready first.
std::vector<Outcome> playAll(int matches, const std::function<Outcome(int number)>& play);

}  // namespace lab
