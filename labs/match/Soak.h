#pragma once

#include <cstdint>

namespace lab {

struct SoakOptions {
    int matches = 10;
    std::uint64_t seed = 1;  // of the first match; each repeats exactly by its own
    bool hasFaults = false;  // of the network and the server
};

/// Plays whole matches of the real game in virtual time, and compares all three boards each turn.
/// True when every match ended without a difference.
bool soak(const SoakOptions& options);

}  // namespace lab
