#pragma once

#include <cstdint>

namespace lab {

/// Lets players with all kinds of good decks play each other, and prints what a copy of each card
/// adds to the victories of 100.
int measureCards(int matches, std::uint64_t seed);

/// Measures the same, and writes the ready-made decks into the content anew, nearly as strong as
/// any that can be built.
int writeReadyMade(int matches, std::uint64_t seed);

}  // namespace lab
