#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "platform/data/Vectors.h"
#include "platform/display/Painter.h"
#include "platform/display/gpu/Recording.h"

namespace platform {

class ColorFilter;
class Filter;
class FlatFilter;
class GlowFilter;
class RenderTarget;
class RenderTargets;
struct FilteredPicture;

/// Turns what display objects draw into patches for the GPU to fill later.
class Canvas final : public Painter {
public:
    /// `white` is where filled areas find their colour when the texture at hand has none.
    Canvas(const GpuTexture& white, RenderTargets& targets) : white_(white), targets_(targets) {}

    /// Begins an empty picture, which is complete after end().
    void begin(unsigned framebuffer, int width, int height);
    void end();
    const Recording& recording() const { return recording_; }
    /// Whether one opaque area lies under all others.
    bool isCovered() const { return covered_; }
    /// A filter that was used has other values now.
    bool hasOldFilters() const;

    void object(DisplayObject& child) override;
    void picture(const Texture& texture, std::uint32_t rgb, bool opaque) override;
    void part(const Texture& texture, const Rectangle& part, const Rectangle& target,
              std::uint32_t rgb) override;
    void stamp(std::span<const Stamp> stamps, double scale, std::uint32_t rgb) override;
    void fill(const Rectangle& target, std::uint32_t rgb) override;
    void triangles(std::span<const PaintedCorner> corners,
                   std::span<const std::uint16_t> indices) override;
    bool sees(const Rectangle& target) const override;
    const Matrix& matrix() const override { return matrix_ = look_->matrix(); }

private:
    /// Sides on whole pixels of the target.
    struct Clip {
        double left, top, right, bottom;
        bool whole;  // the target's own sides
        Four inner = {float(left), float(top), float(-right), float(-bottom)};
    };
    /// How the object that is being drawn lies on the target.
    struct Look {
        Pair scale, place;     // the matrix in pairs of x and y: upright objects need no more of it
        double b, c;           // not set for upright ones
        unsigned char stance;  // see DisplayObject
        float alpha;
        unsigned style;
        const Clip* clip;

        bool isUpright() const { return stance != 0; }
        bool isUnscaled() const { return stance == 3; }
        Matrix matrix() const {
            if (isUpright()) return {scale[0], 0, 0, scale[1], place[0], place[1]};
            return {scale[0], b, c, scale[1], place[0], place[1]};
        }
        void setMatrix(const Matrix& m);
    };
    /// A part of a texture, and what it becomes. Its target is given by four sides (left, top,
    /// right, bottom) in the units of the object.
    struct Cutting {
        unsigned texture;
        const TextureCorners& corners;
        std::uint32_t color;
        unsigned needs;
        unsigned needsBetween;  // what it needs too when its pixels lie between the target's
    };
    using Shot = std::shared_ptr<FilteredPicture>;

    static void place(Look& look, const Look& outer, const DisplayObject& child);
    void special(DisplayObject& child, Look& look);
    void clipped(DisplayObject& child, Look& look);

    unsigned needsFor(const GpuTexture& texture, std::uint32_t color, double scale) const;
    void paint(const Cutting& cutting, Four target);
    void paintOther(const Cutting& cutting, Four target);
    void paintTurned(const Cutting& cutting, Four target);
    unsigned clippedStyle();
    bool isOutside(double left, double top, double right, double bottom) const;

    void recolored(DisplayObject& child, Look& look, const ColorFilter& filter);
    Look veiled(Look look, const FlatFilter& filter);
    void glowing(DisplayObject& child, Look& look, const GlowFilter& filter);
    Shot blur(DisplayObject& child, const GlowFilter& filter);
    Shot shoot(DisplayObject& child, double margin, double resolution, bool whole);
    void smear(const RenderTarget& from, const RenderTarget& to, const Shot& shot, double x,
               double y);
    void show(const FilteredPicture& shot, Look look);
    void paintShot(const GpuTexture& texture, const Rectangle& part, const Box& target);

    Recording recording_;
    const GpuTexture& white_;
    RenderTargets& targets_;
    Clip clip_{};
    Look whole_{};
    const Look* look_ = &whole_;
    mutable Matrix matrix_;
    bool covered_ = false;
    WhiteSpot lastWhite_;  // of the last texture, so that filled areas need no other
    std::vector<std::pair<std::shared_ptr<const Filter>, int>> filters_;
    // Held until the picture has been drawn.
    std::vector<std::shared_ptr<RenderTarget>> used_;
};

}  // namespace platform
