#pragma once

#include <vector>

#include "platform/display/Painter.h"
#include "platform/display/gpu/Recording.h"

namespace platform {

/// Turns what display objects draw into as few strokes as possible, for the GPU to carry out later.
class Canvas final : public Painter {
public:
    explicit Canvas(const GpuTexture& white) : white_(white) {}

    /// Begins an empty picture.
    void begin(unsigned framebuffer, int width, int height);

    const std::vector<Pass>& passes() const { return passes_; }
    const std::vector<Patch>& patches() const { return patches_; }
    const std::vector<ColorMatrix>& colors() const { return colors_; }

    void object(DisplayObject& child) override;
    void picture(const Texture& texture, std::uint32_t rgb, bool opaque) override;
    void part(const Texture& texture, const Rectangle& part, const Rectangle& target,
              std::uint32_t rgb) override;
    void fill(const Rectangle& target, std::uint32_t rgb) override;
    void triangles(std::span<const PaintedCorner> corners,
                   std::span<const std::uint16_t> indices) override;
    bool sees(const Rectangle& target) const override;
    const Matrix& matrix() const override { return look_->matrix; }

private:
    /// How the object that is being drawn lies on the target.
    struct Look {
        Matrix matrix;
        float alpha = 1;
        int colors = -1;
        Box clip;
    };

    void special(DisplayObject& child, Look& look);
    void patch(const GpuTexture& texture, const Rectangle& target, TexturePoint from,
               TexturePoint to, std::uint32_t rgb, bool opaque, bool unscaled);
    void add(const GpuTexture& texture, const Patch& patch, bool inside, bool blended,
             Sampling sampling);
    Pass& pass() { return passes_.back(); }

    const GpuTexture& white_;
    Look whole_;
    const Look* look_ = &whole_;
    std::vector<Pass> passes_;
    std::vector<Patch> patches_;
    std::vector<ColorMatrix> colors_;
};

}  // namespace platform
