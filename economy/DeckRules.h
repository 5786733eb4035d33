#pragma once

#include <string>
#include <vector>

namespace quill {

class Card;
class Spell;

/// What a deck may hold. How many cards, and how many copies of one, says MetaGameConfig; a card,
/// its shiny twin and its other pictures share one source name and count together.
namespace DeckRules {

/// Whether the card fits into a deck of these factions. `row` is null for a card that nobody
/// collects.
bool fits(const Spell& card, const Card* row, const std::vector<std::string>& teams,
          bool isStandardMode);

/// Whether it doesn't suffer a second faction beside its own.
bool isTooProud(const Spell& card, const std::vector<std::string>& teams);

}  // namespace DeckRules

}  // namespace quill
