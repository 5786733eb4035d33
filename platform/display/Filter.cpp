/*
 * Builds colour changes as matrices of four rows by five and folds them into one, so that any
 * number of adjustments costs a single matrix. Each change raises the filter's version.
 */
#include "platform/display/Filter.h"

namespace platform {
namespace {

constexpr std::array<float, 20> UNCHANGED = {1, 0, 0, 0, 0, 0, 1, 0, 0, 0,
                                             0, 0, 1, 0, 0, 0, 0, 0, 1, 0};
// How bright the eye finds each colour.
constexpr float RED = 0.299F, GREEN = 0.587F, BLUE = 0.114F;

}  // namespace

void ColorFilter::reset() {
    matrix_ = UNCHANGED;
    changed();
}

void ColorFilter::adjustBrightness(double amount) {
    const auto b = static_cast<float>(amount);
    apply({1, 0, 0, 0, b, 0, 1, 0, 0, b, 0, 0, 1, 0, b, 0, 0, 0, 1, 0});
}

// The weights add up to 1, so greys stay as they are. At -1 kept is 0 and all three rows give the
// same brightness; at 0 the matrix changes nothing.
void ColorFilter::adjustSaturation(double amount) {
    const auto kept = static_cast<float>(amount + 1);
    const float r = RED * (1 - kept), g = GREEN * (1 - kept), b = BLUE * (1 - kept);
    apply({r + kept, g, b, 0, 0, r, g + kept, b, 0, 0, r, g, b + kept, 0, 0, 0, 0, 0, 1, 0});
}

// The shift holds middle light in place: amount 1 gives s 2 and middle -0.5, so 0.5 stays 0.5 and
// 0.75 becomes 1.
void ColorFilter::adjustContrast(double amount) {
    const auto s = static_cast<float>(amount + 1);
    const float middle = (1 - s) / 2;
    apply({s, 0, 0, 0, middle, 0, s, 0, 0, middle, 0, 0, s, 0, middle, 0, 0, 0, 1, 0});
}

// Mixes the old colour with the tint scaled by the old brightness. For 0xFF0000 at 0.5 the red row
// starts with 0.5 * 0.299 + 0.5 = 0.6495.
void ColorFilter::tint(std::uint32_t rgb, double amount) {
    const auto part = static_cast<float>(amount);
    const float rest = 1 - part;
    std::array<float, 20> m = UNCHANGED;
    for (int row = 0; row < 3; ++row) {
        const float light = static_cast<float>(rgb >> (16 - 8 * row) & 0xFF) / 255 * part;
        m[row * 5] = light * RED;
        m[row * 5 + 1] = light * GREEN;
        m[row * 5 + 2] = light * BLUE;
        m[row * 5 + row] += rest;
    }
    apply(m);
}

void ColorFilter::apply(const std::array<float, 20>& adjustment) {
    const std::array<float, 20> before = matrix_;
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 5; ++column) {
            float sum = column == 4 ? adjustment[row * 5 + 4] : 0;
            for (int i = 0; i < 4; ++i) sum += adjustment[row * 5 + i] * before[i * 5 + column];
            matrix_[row * 5 + column] = sum;
        }
    }
    changed();
}

}  // namespace platform
