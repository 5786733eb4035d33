#pragma once

#include <cmath>
#include <cstdint>

#include "platform/data/Numbers.h"

namespace quill {

/// The silver that pays for card points which somebody lacks, at `rate` silver a point.
inline std::int32_t silverFor(double points, double rate) {
    // 70 x 0.1 is a little more than 7 to a computer.
    constexpr double NOTHING = 1e-9;
    return platform::toInt32(std::ceil(points * rate - NOTHING));
}

}  // namespace quill
