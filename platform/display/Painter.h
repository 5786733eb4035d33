#pragma once

#include <cstdint>
#include <span>

#include "platform/data/Geometry.h"

namespace platform {

class DisplayObject;
class Texture;

/// A corner of a triangle, in the units of the object that is being drawn.
struct PaintedCorner {
    float x = 0, y = 0;
    std::uint32_t rgb = 0xFFFFFF;
    float alpha = 1;
    bool operator==(const PaintedCorner&) const = default;
};

/// A texture and where its corner goes.
struct Stamp {
    const Texture* texture;
    Point place;
};

/// Takes what display objects draw and hands it to the GPU in as few pieces as possible. All places
/// are in the units of the object whose draw() runs.
class Painter {
public:
    virtual ~Painter() = default;

    /// Draws a child at its place, with its alpha, clip and filter.
    virtual void object(DisplayObject& child) = 0;

    /// Draws the stored part of the texture where its frame says, the frame's corner at the origin.
    virtual void picture(const Texture& texture, std::uint32_t rgb = 0xFFFFFF,
                         bool opaque = false) = 0;
    /// Draws a part of the texture (in its pixels) into the rectangle.
    virtual void part(const Texture& texture, const Rectangle& part, const Rectangle& target,
                      std::uint32_t rgb = 0xFFFFFF) = 0;
    /// Draws all that is stored of each texture, so many times its size: the quick way for letters.
    virtual void stamp(std::span<const Stamp> stamps, double scale, std::uint32_t rgb) = 0;
    virtual void fill(const Rectangle& target, std::uint32_t rgb) = 0;
    /// Triangles of blended colours; three indices each.
    virtual void triangles(std::span<const PaintedCorner> corners,
                           std::span<const std::uint16_t> indices) = 0;

    /// Whether anything that is drawn inside the rectangle can be seen.
    virtual bool sees(const Rectangle& target) const = 0;

    /// From the units of the object that is drawn to pixels of the screen.
    virtual const Matrix& matrix() const = 0;
};

}  // namespace platform
