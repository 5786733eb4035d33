#pragma once

#include <cstdint>
#include <functional>

#include "platform/display/Texture.h"

namespace platform {

class TextureMemory;

/// Texture coordinates in parts of 32768 of the texture's side: exact for sides of any power of
/// two.
struct TexturePoint {
    std::uint16_t u = 0;
    std::uint16_t v = 0;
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
    unsigned id() const { return id_; }
    bool hasMipmaps() const { return options_.mipmaps; }
    bool isOpaque() const { return opaque_; }
    /// A place in the midst of plain white, where filled areas find their colour; u is 0 for none.
    TexturePoint white() const { return white_; }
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

    TextureMemory* memory_;
    int width_;
    int height_;
    TextureOptions options_;
    unsigned id_ = 0;
    bool opaque_ = false;
    TexturePoint white_;
};

}  // namespace platform
