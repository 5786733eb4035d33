#pragma once

#include <cstdint>

namespace platform {

/// Numbers that the processor counts with at once. An operator works on each of them alike.
using Pair = double __attribute__((vector_size(16)));
using Four = float __attribute__((vector_size(16)));

/// Whether a comparison holds for all of its numbers.
template <class Vector>
bool all(Vector comparison) {
    using Halves = std::int64_t __attribute__((vector_size(16)));
    const auto halves = reinterpret_cast<Halves>(comparison);
    return (halves[0] & halves[1]) == -1;
}

inline Pair swapped(Pair pair) { return __builtin_shufflevector(pair, pair, 1, 0); }
inline Pair absolute(Pair pair) { return pair < 0 ? -pair : pair; }
inline Four join(Pair a, Pair b) {
    return Four{float(a[0]), float(a[1]), float(b[0]), float(b[1])};
}
inline Four twice(Pair pair) { return join(pair, pair); }

}  // namespace platform
