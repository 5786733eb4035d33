/*
 * Turns the part of the time that has passed into the part of the way that is done, one formula
 * for each curve. ease() answers for both ends itself, so every curve starts at exactly 0 and ends
 * at exactly 1, even where the formula only comes close: elasticOut(1) would give about 1.0005.
 */
#include "platform/tween/Ease.h"

#include <cmath>
#include <numbers>

namespace platform {

namespace {

constexpr double PI = std::numbers::pi;

double circularIn(double t) { return 1 - std::sqrt(1 - t * t); }

// Runs the curve forward for the first half of the time and backward for the second.
template <class Curve>
double inOut(Curve in, double t) {
    // For a squared curve, t = 0.75 gives 1 - in(0.5) / 2 = 1 - 0.25 / 2 = 0.875.
    return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

// Four parabolas of one steepness. The first reaches 1 at 1 / 2.75; the others sink to 0.75,
// 0.9375 and 0.984375 and come back to 1, so they meet without a jump.
double bounceOut(double t) {
    constexpr double STEEP = 7.5625;
    constexpr double SPAN = 2.75;
    if (t < 1 / SPAN) return STEEP * t * t;
    if (t < 2 / SPAN) return STEEP * std::pow(t - 1.5 / SPAN, 2) + 0.75;
    if (t < 2.5 / SPAN) return STEEP * std::pow(t - 2.25 / SPAN, 2) + 0.9375;
    return STEEP * std::pow(t - 2.625 / SPAN, 2) + 0.984375;
}

double elasticOut(double t) {
    constexpr double PERIOD = 0.3;
    return std::pow(2, -10 * t) * std::sin((t - PERIOD / 4) * 2 * PI / PERIOD) + 1;
}

double backOut(double t) {
    constexpr double OVERSHOOT = 1.70158;
    // Runs from -1 to 0. At t = 0.5 the result is already about 1.088, beyond the goal, to which
    // it then returns.
    const double rest = t - 1;
    return rest * rest * ((OVERSHOOT + 1) * rest + OVERSHOOT) + 1;
}

}  // namespace

double ease(Ease curve, double t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    switch (curve) {
        case Ease::LINEAR:
            return t;
        case Ease::QUAD_IN:
            return t * t;
        case Ease::QUAD_OUT:
            return t * (2 - t);
        case Ease::QUAD_IN_OUT:
            return inOut([](double x) { return x * x; }, t);
        case Ease::CUBIC_IN:
            return t * t * t;
        case Ease::CUBIC_OUT:
            return 1 - std::pow(1 - t, 3);
        case Ease::SINE_IN:
            return 1 - std::cos(t * PI / 2);
        case Ease::SINE_OUT:
            return std::sin(t * PI / 2);
        case Ease::SINE_IN_OUT:
            return (1 - std::cos(t * PI)) / 2;
        case Ease::CIRCULAR_IN:
            return circularIn(t);
        case Ease::CIRCULAR_OUT:
            return 1 - circularIn(1 - t);
        case Ease::CIRCULAR_IN_OUT:
            return inOut(circularIn, t);
        case Ease::BACK_OUT:
            return backOut(t);
        case Ease::BOUNCE_OUT:
            return bounceOut(t);
        case Ease::ELASTIC_OUT:
            return elasticOut(t);
    }
    return t;
}

}  // namespace platform
