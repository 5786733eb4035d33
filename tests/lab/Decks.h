#pragma once

#include <cstdint>
#include <string>

namespace lab {

/// Looks for strong decks of each two factions: changes cards of the best ones, lets them play
/// quickly against the ready-made decks, and keeps what wins. Prints the best, how often each card
/// is in them, and what each card is worth.
int searchDecks(int matches, std::uint64_t seed);

/// Looks in the same way what cards are worth, and writes the ready-made decks into the content
/// anew, nearly as strong as any that can be built.
int writeReadyMade(int matches, std::uint64_t seed);

/// Lets decks of any cards play each other, and prints what a copy of each card adds to the
/// victories of 100.
int measureCards(int matches, std::uint64_t seed);

/// Lets the decks of a file play so many whole matches each against the ready-made ones. A line is
/// one deck, as `searchDecks` prints it: a name, the factions, then cards and how many of each.
int tryDecks(const std::string& file, int matches);

}  // namespace lab
