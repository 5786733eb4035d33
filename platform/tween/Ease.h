#pragma once

namespace platform {

/// The curves by which a tween gets from its start to its end.
enum class Ease {
    LINEAR,
    QUAD_IN,
    QUAD_OUT,
    QUAD_IN_OUT,
    CUBIC_IN,
    CUBIC_OUT,
    SINE_IN,
    SINE_OUT,
    SINE_IN_OUT,
    CIRCULAR_IN,
    CIRCULAR_OUT,
    CIRCULAR_IN_OUT,
    BACK_OUT,
    BOUNCE_OUT,
    ELASTIC_OUT,
};

/// The part of the way that is done (0 to 1, beyond 1 for the elastic ones) at the part `t` of the
/// time.
double ease(Ease curve, double t);

}  // namespace platform
