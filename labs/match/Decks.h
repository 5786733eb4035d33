#pragma once

#include <cstdint>
#include <string>

namespace lab {

/// Looks for strong decks of each one or two factions: changes cards of the best ones, lets them
/// play quickly against the ready-made decks, and keeps what wins. Prints the best, how often each
/// card is in them, and what each card is worth.
int searchDecks(int matches, std::uint64_t seed);

/// Lets the decks of a file play so many whole matches each against the ready-made ones. A line is
/// one deck, as `searchDecks` prints it: a name, the factions, then cards and how many of each.
int tryDecks(const std::string& file, int matches);

}  // namespace lab
