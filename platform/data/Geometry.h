#pragma once

namespace platform {

struct Point {
    double x = 0;
    double y = 0;
    bool operator==(const Point&) const = default;
};

struct Rectangle {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    bool contains(Point point) const {
        return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
    }
    bool isEmpty() const { return width <= 0 || height <= 0; }
    bool operator==(const Rectangle&) const = default;
};

/// Maps (x, y) to (a x + c y + tx, b x + d y + ty).
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    bool operator==(const Matrix&) const = default;

    Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// First `inner`, then this one.
    Matrix operator*(const Matrix& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    /// The way back; of a matrix that flattens everything, one that maps all to (0, 0).
    Matrix inverse() const {
        const double area = a * d - b * c;
        if (area == 0) return {0, 0, 0, 0, 0, 0};
        return {d / area,
                -b / area,
                -c / area,
                a / area,
                (c * ty - d * tx) / area,
                (b * tx - a * ty) / area};
    }
};

struct Turn {
    double cosine = 1;
    double sine = 0;
};
/// Quick, exact for quarter turns, and else right to a billionth.
Turn turnBy(double radians);

/// The smallest rectangle around the mapped one.
Rectangle boundsOf(const Matrix& matrix, const Rectangle& rectangle);
Rectangle unite(const Rectangle& a, const Rectangle& b);
Rectangle intersect(const Rectangle& a, const Rectangle& b);

}  // namespace platform
