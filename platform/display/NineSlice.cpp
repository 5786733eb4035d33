#include <algorithm>
#include <array>
#include <cmath>

#include "platform/display/Image.h"
#include "platform/display/Painter.h"
#include "platform/display/Texture.h"

namespace platform {
namespace {

/// One axis of the picture: where its three stretches begin and end, in the texture and in the box.
struct Stretches {
    std::array<double, 4> source;
    std::array<double, 4> target;
};

Stretches stretch(double texture, double first, double last, double length) {
    // In a box too small for both borders they share it.
    const double borders = first + last;
    const double fit = borders > length && borders > 0 ? std::max(length, 0.0) / borders : 1;
    return {{0, first, texture - last, texture}, {0, first * fit, length - last * fit, length}};
}

// Leaves out what was trimmed: `from` and `to` are the ends of what is stored.
bool trim(double from, double to, double& sourceA, double& sourceB, double& targetA,
          double& targetB) {
    const double a = std::clamp(sourceA, from, to);
    const double b = std::clamp(sourceB, from, to);
    if (a >= b || targetA >= targetB) return false;
    const double scale = (targetB - targetA) / (sourceB - sourceA);
    targetB -= (sourceB - b) * scale;
    targetA += (a - sourceA) * scale;
    sourceA = a - from;
    sourceB = b - from;
    return true;
}

/// Keeps a stretched part from taking in colours of its neighbours.
void keepWithin(double& begin, double& end, double length) {
    if (std::abs(end - begin - length) < 1e-6 || end - begin < 1) return;
    begin += 0.5;
    end -= 0.5;
}

}  // namespace

NineSlice::NineSlice(std::shared_ptr<Texture> texture, double left, double top, double right,
                     double bottom)
    : texture_(std::move(texture)),
      left_(left),
      top_(top),
      right_(right),
      bottom_(bottom),
      width_(texture_ ? texture_->width() : 0),
      height_(texture_ ? texture_->height() : 0) {}

void NineSlice::setWidth(double width) {
    width_ = width;
    changed();
}

void NineSlice::setHeight(double height) {
    height_ = height;
    changed();
}

Rectangle NineSlice::contentBounds() const { return {0, 0, width_, height_}; }

void NineSlice::draw(Painter& painter) {
    if (!texture_) return;
    const Rectangle& frame = texture_->frame();
    const Rectangle& region = texture_->region();
    const Stretches across = stretch(frame.width, left_, right_, width_);
    const Stretches down = stretch(frame.height, top_, bottom_, height_);
    for (int row = 0; row < 3; ++row) {
        double top = down.source[row], bottom = down.source[row + 1];
        double y = down.target[row], yEnd = down.target[row + 1];
        if (!trim(frame.y, frame.y + region.height, top, bottom, y, yEnd)) continue;
        keepWithin(top, bottom, yEnd - y);
        for (int column = 0; column < 3; ++column) {
            double left = across.source[column], right = across.source[column + 1];
            double x = across.target[column], xEnd = across.target[column + 1];
            if (!trim(frame.x, frame.x + region.width, left, right, x, xEnd)) continue;
            keepWithin(left, right, xEnd - x);
            painter.part(*texture_, {left, top, right - left, bottom - top},
                         {x, y, xEnd - x, yEnd - y});
        }
    }
}

}  // namespace platform
