#pragma once

namespace lab {

/// Lets the computer play whole matches against somebody who does anything, and against somebody
/// who takes the best single attack each time, with equal decks. Prints which part of them it wins.
int measureStrength(int matches);

/// How long a whole match takes in which both do whatever the dice say, on one core.
int measureSpeed(int matches);

}  // namespace lab
