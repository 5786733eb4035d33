#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>

#include "platform/display/Texture.h"

namespace platform {

class TextureMemory;
struct PackedPicture;

/// Where filled areas find plain white.
struct WhiteSpot {
    unsigned texture = 0;
    TexturePoint place;  // in the midst of white; u is 0 for none
};

/// A picture in the memory of the GPU, which all its parts share.
class GpuTexture {
public:
    GpuTexture(TextureMemory* memory, int width, int height, TextureOptions options);
    ~GpuTexture();
    GpuTexture(const GpuTexture&) = delete;
    GpuTexture& operator=(const GpuTexture&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }
    /// 0 without a GPU, and when there is no storage.
    unsigned id() const { return white_.texture; }
    bool hasMipmaps() const { return options_.mipmaps; }
    bool isOpaque() const { return opaque_; }
    const WhiteSpot& white() const { return white_; }
    TextureCorners cornersOf(const Rectangle& region) const {
        const double right = region.x + region.width, bottom = region.y + region.height;
        return {{{along(region.x, perX_), along(region.y, perY_)},
                 {along(right, perX_), along(region.y, perY_)},
                 {along(right, perX_), along(bottom, perY_)},
                 {along(region.x, perX_), along(bottom, perY_)}}};
    }
    /// Differs for each GPU context that there has been; -1 after disposal.
    int context() const;
    /// For what is drawn into it: whether nothing shines through.
    void setOpaque(bool opaque) { opaque_ = opaque; }
    std::size_t bytes() const;

    /// False when there is no memory for it.
    bool allocate();
    void upload(const Bitmap& bitmap);
    void upload(const Bitmap& part, int x, int y);
    void dispose();
    bool disposed() const { return memory_ == nullptr; }

    /// What to do after the GPU has lost the picture.
    std::function<void()> restore;

private:
    friend class TextureMemory;
    void release();
    PackedPicture write(const Bitmap& part, int x, int y);
    static std::uint16_t along(double pixel, double perPixel) {
        return static_cast<std::uint16_t>(std::clamp(pixel * perPixel, 0.0, 32768.0) + 0.5);
    }

    TextureMemory* memory_;
    int width_;
    int height_;
    TextureOptions options_;
    double perX_;
    double perY_;
    bool opaque_ = false;
    WhiteSpot white_;  // with the texture's own number
};

}  // namespace platform
