#include "platform/display/Geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {
namespace {

constexpr double HALF_PI = std::numbers::pi / 2;

}  // namespace

Turn turnBy(double radians) {
    if (!(std::abs(radians) < 1e6)) return {std::cos(radians), std::sin(radians)};
    // The rest after whole quarters is small enough for short series.
    const auto quarters = static_cast<long>(radians / HALF_PI + (radians < 0 ? -0.5 : 0.5));
    const double x = radians - static_cast<double>(quarters) * HALF_PI;
    const double x2 = x * x;
    const double sine =
        x * (1 + x2 * (-1.0 / 6 + x2 * (1.0 / 120 + x2 * (-1.0 / 5040 + x2 / 362880))));
    const double cosine =
        1 + x2 * (-0.5 + x2 * (1.0 / 24 + x2 * (-1.0 / 720 + x2 * (1.0 / 40320 - x2 / 3628800))));
    // By tables, since no processor can guess the way of a branch here.
    const double series[] = {cosine, sine};
    constexpr double COSINE_SIGNS[] = {1, -1, -1, 1};
    constexpr double SINE_SIGNS[] = {1, 1, -1, -1};
    return {series[quarters & 1] * COSINE_SIGNS[quarters & 3],
            series[~quarters & 1] * SINE_SIGNS[quarters & 3]};
}

Rectangle boundsOf(const Matrix& matrix, const Rectangle& r) {
    if (r.isEmpty()) return {matrix.apply({r.x, r.y}).x, matrix.apply({r.x, r.y}).y, 0, 0};
    // The four corners lie around the mapped middle, each as far from it as the one opposite.
    const Point middle = matrix.apply({r.x + r.width / 2, r.y + r.height / 2});
    const double width = std::abs(matrix.a) * r.width + std::abs(matrix.c) * r.height;
    const double height = std::abs(matrix.b) * r.width + std::abs(matrix.d) * r.height;
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}

Rectangle unite(const Rectangle& a, const Rectangle& b) {
    if (a.isEmpty()) return b;
    if (b.isEmpty()) return a;
    const double x = std::min(a.x, b.x);
    const double y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x,
            std::max(a.y + a.height, b.y + b.height) - y};
}

Rectangle intersect(const Rectangle& a, const Rectangle& b) {
    const double x = std::max(a.x, b.x);
    const double y = std::max(a.y, b.y);
    return {x, y, std::max(0.0, std::min(a.x + a.width, b.x + b.width) - x),
            std::max(0.0, std::min(a.y + a.height, b.y + b.height) - y)};
}

}  // namespace platform
