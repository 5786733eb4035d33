#include "platform/data/Geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/data/Vectors.h"

namespace platform {
namespace {

constexpr double QUARTER = std::numbers::pi / 2;

}  // namespace

Turn turnBy(double radians) {
    if (!(std::abs(radians) < 1e6)) return {std::cos(radians), std::sin(radians)};
    // The rest after whole quarters is small enough for short series, which run side by side.
    const auto quarters = static_cast<int>(radians * (1 / QUARTER) + (radians < 0 ? -0.5 : 0.5));
    const double x = radians - quarters * QUARTER;
    const Pair x2{x * x, x * x};
    Pair series = Pair{1.0 / 40320, 1.0 / 362880} - Pair{1.0 / 3628800, 1.0 / 39916800} * x2;
    series = series * x2 - Pair{1.0 / 720, 1.0 / 5040};
    series = series * x2 + Pair{1.0 / 24, 1.0 / 120};
    series = series * x2 - Pair{1.0 / 2, 1.0 / 6};
    series = (series * x2 + 1) * Pair{1, x};
    // By tables, since no processor can guess the way of a branch here.
    constexpr double COSINE_SIGNS[] = {1, -1, -1, 1};
    constexpr double SINE_SIGNS[] = {1, 1, -1, -1};
    const double values[] = {series[0], series[1]};
    return {values[quarters & 1] * COSINE_SIGNS[quarters & 3],
            values[~quarters & 1] * SINE_SIGNS[quarters & 3]};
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
