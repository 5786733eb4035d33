#pragma once

namespace lab {

/// Lets the computer play so many matches with decks that were built from a tournament's offers,
/// one by the worth of the cards and one by chance, and prints how often the first one wins, and
/// each faction.
int measureDrafts(int matches);

}  // namespace lab
