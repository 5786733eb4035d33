#pragma once

namespace platform {

/// A delay that ends with the next frame. Who works through a list does one thing a frame with it.
inline constexpr double NEXT_FRAME = 0.01;  // seconds

}  // namespace platform
