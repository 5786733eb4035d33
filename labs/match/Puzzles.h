#pragma once

namespace lab {

/// Tries everything that a player can do in the one turn of each puzzle, and prints all ways to
/// win: who strikes whom and where cards are played, whatever the order and from wherever. Fails
/// unless there is exactly one.
int solvePuzzles();

}  // namespace lab
