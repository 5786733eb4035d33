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

}  // namespace platform
