#include "platform/display/Geometry.h"

#include <algorithm>
#include <cmath>

namespace platform {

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
