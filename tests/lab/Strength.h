#pragma once

namespace lab {

/// Lets the computer play whole matches against somebody who plays anything, and against somebody
/// who takes the best single attack each time. Prints how many it wins.
int measureStrength(int matches);

}  // namespace lab
