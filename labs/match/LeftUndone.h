#pragma once

#include <cstdint>

namespace lab {

struct UndoneOptions {
    int matches = 60;
    std::uint64_t seed = 1;  // of the first match, from 1 on; each repeats by its own
    int handicap = 0;
    double seconds = 0.28;  // that the computer may think in a turn, as on the server
};

/// Lets the computer play against somebody who takes the best single attack each time, and names
/// what its turns leave undone: cards that would have helped, units that could have struck, and
/// victories. Who judges that knows nothing of how the computer thinks.
int findUndone(const UndoneOptions& options);

}  // namespace lab
