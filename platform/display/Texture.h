#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "platform/data/Bytes.h"
#include "platform/data/Geometry.h"
#include "platform/data/Result.h"

namespace platform {

/// A decoded picture: rows from the top, four bytes a pixel (red, green, blue, straight alpha).
struct Bitmap {
    int width = 0;
    int height = 0;
    Bytes pixels;
};

/// Reads PNG, JPEG and GIF. Damaged and oversized pictures give an error.
Result<Bitmap> decodePicture(BytesView file);
Bytes encodePng(const Bitmap& bitmap);

/// How a picture is kept on the GPU.
enum class TextureFormat {
    BGRA,         // 32 bits
    BGRA_PACKED,  // 16 bits, 4 each
    BGR_PACKED,   // 16 bits, 5, 6 and 5, without alpha
};

struct TextureOptions {
    TextureFormat format = TextureFormat::BGRA;
    /// Smaller copies for pictures that are drawn much smaller than they are; fonts have them.
    bool mipmaps = false;
};

/// Texture coordinates in parts of 32768 of the texture's side: exact for sides of any power of
/// two.
struct TexturePoint {
    std::uint16_t u = 0;
    std::uint16_t v = 0;
};
/// From the top left one on the way round.
using TextureCorners = std::array<TexturePoint, 4>;

class GpuTexture;

/// A picture on the GPU, or a named part of one. Parts share the GPU's memory, which is released
/// with the last of them or by dispose().
class Texture {
public:
    Texture(std::shared_ptr<GpuTexture> gpu, Rectangle region, Rectangle frame);
    static std::shared_ptr<Texture> whole(std::shared_ptr<GpuTexture> gpu);

    /// The size at which it is drawn: that of the untrimmed picture.
    double width() const { return frame_.width; }
    double height() const { return frame_.height; }
    /// The untrimmed picture as seen from the stored part: x and y are where that part lies in it.
    const Rectangle& frame() const { return frame_; }
    const Rectangle& region() const { return region_; }

    /// A part of this texture; `frame` as above.
    std::shared_ptr<Texture> part(Rectangle region, Rectangle frame) const;
    std::shared_ptr<Texture> part(Rectangle region) const;

    /// Replaces the pixels of the whole texture.
    void upload(const Bitmap& bitmap);
    /// Replaces those of a part, from (x, y) on.
    void upload(const Bitmap& part, int x, int y);
    /// Called after the GPU has lost everything: the texture is empty then and wants an upload().
    void onRestore(std::function<void()> restore);
    void dispose();
    bool disposed() const;

    GpuTexture& gpu() const { return *gpu_; }

private:
    friend class Canvas;

    std::shared_ptr<GpuTexture> gpu_;
    Rectangle region_;
    Rectangle frame_;
    // What is read for each picture of each frame: the region's place in the GPU's texture, and its
    // sides (left, top, right, bottom) in the untrimmed picture.
    TextureCorners corners_;
    alignas(16) std::array<float, 4> sides_;
};

}  // namespace platform
