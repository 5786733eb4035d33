#pragma once

namespace lab {

/// Lets the computer play whole matches against somebody who does anything, and against somebody
/// who takes the best single attack each time, with equal decks. Prints which part of them it wins.
int measureStrength(int matches);

}  // namespace lab
