/*
 * Keeps one picture in GL memory, from reserving the storage to giving it back. A texture enters
 * itself in the list of its TextureMemory when it is made and leaves it in dispose, after which
 * `memory_` is null and uploads do nothing. Making one reserves no storage; allocate does, and
 * uploads can fill it from then on. Without a GPU the texture has the number 0: uploads still
 * report the change but write nothing.
 */
#include "platform/display/gpu/GpuTexture.h"

#include <epoxy/gl.h>

#include <bit>

#include "platform/display/gpu/Pixels.h"
#include "platform/display/gpu/TextureMemory.h"

namespace platform {
namespace {

struct Storage {
    GLenum internal;
    GLenum format;
    GLenum type;
    int pixelBytes;
};

// The two packed formats take 2 bytes a pixel, every other one 4.
Storage storageOf(TextureFormat format) {
    switch (format) {
        case TextureFormat::BGRA_PACKED:
            return {GL_RGBA4, GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4, 2};
        case TextureFormat::BGR_PACKED:
            return {GL_RGB565, GL_RGB, GL_UNSIGNED_SHORT_5_6_5, 2};
        default:
            return {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4};
    }
}

}  // namespace

// Texture places run from 0 to 32768 across the whole picture, so 512 pixels give 64 for each.
// Width and height must not be 0. The memory notes the bare address, so the object has to stay
// where it is.
GpuTexture::GpuTexture(TextureMemory* memory, int width, int height, TextureOptions options)
    : memory_(memory),
      width_(width),
      height_(height),
      options_(options),
      perX_(32768.0 / width),
      perY_(32768.0 / height) {
    memory->textures_.push_back(this);
}

GpuTexture::~GpuTexture() { dispose(); }

std::size_t GpuTexture::bytes() const {
    const std::size_t first = std::size_t(storageOf(options_.format).pixelBytes) * width_ * height_;
    // Each smaller copy has a quarter of the pixels of the one before, and together they add a
    // third: 262144 bytes become 349525.
    return options_.mipmaps ? first * 4 / 3 : first;
}

int GpuTexture::context() const { return memory_ ? memory_->context_ : -1; }

// Overwrites the texture's number, so an older one has to be released beforehand. Without a GPU it
// succeeds with no storage.
bool GpuTexture::allocate() {
    opaque_ = false;
    white_.place = {};
    if (!memory_->hasGpu()) return true;
    // Clears earlier errors, so that the check below speaks only of this storage.
    while (glGetError() != GL_NO_ERROR) {
    }
    glGenTextures(1, &white_.texture);
    glBindTexture(GL_TEXTURE_2D, white_.texture);
    // Down to a single pixel: 256 as the longer side gives 9 levels, and so does 300.
    const int levels =
        options_.mipmaps ? std::bit_width(static_cast<unsigned>(std::max(width_, height_))) : 1;
    glTexStorage2D(GL_TEXTURE_2D, levels, storageOf(options_.format).internal, width_, height_);
    if (glGetError() == GL_NO_ERROR) return true;
    release();
    return false;
}

void GpuTexture::release() {
    // What is being recorded may still name it.
    if (white_.texture) memory_->released_.push_back(white_.texture);
    white_.texture = 0;
}

// Replaces the whole picture. A bitmap of another size is ignored.
void GpuTexture::upload(const Bitmap& bitmap) {
    if (!memory_ || bitmap.width != width_ || bitmap.height != height_ ||
        bitmap.pixels.size() != std::size_t(4) * width_ * height_) {
        return;
    }
    memory_->changed_();
    if (!white_.texture) return;
    const PackedPicture packed = write(bitmap, 0, 0);
    opaque_ = packed.opaque;
    white_.place = {};
    if (packed.white.x >= 0) {
        // Half a pixel further is the middle of the white pixel. It also keeps u above 0, which
        // would mean none: pixel 0 of 512 gives 32.
        white_.place = cornersOf({packed.white.x + 0.5, packed.white.y + 0.5, 0, 0})[0];
    }
}

void GpuTexture::upload(const Bitmap& part, int x, int y) {
    const bool fits = x >= 0 && y >= 0 && x + part.width <= width_ && y + part.height <= height_;
    if (!memory_ || !fits || part.pixels.size() != std::size_t(4) * part.width * part.height)
        return;
    // The new part may be translucent or cover the white spot, and the rest isn't looked at again,
    // so both are given up.
    opaque_ = false;
    white_.place = {};
    memory_->changed_();
    if (!white_.texture) return;
    write(part, x, y);
}

PackedPicture GpuTexture::write(const Bitmap& part, int x, int y) {
    const Storage storage = storageOf(options_.format);
    glBindTexture(GL_TEXTURE_2D, white_.texture);
    // Rows follow each other without gaps. Three pixels of 2 bytes are 6, where GL would otherwise
    // expect 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const PackedPicture packed =
        pack(part, options_.format, [&](int first, int rows, const char* pixels) {
            glTexSubImage2D(GL_TEXTURE_2D, 0, x, y + first, part.width, rows, storage.format,
                            storage.type, pixels);
        });
    // Only after all rows are in, or the smaller copies would still show the old picture.
    if (options_.mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    return packed;
}

// Can be called more than once, as the destructor calls it again. `memory_` is cleared only after
// its last use.
void GpuTexture::dispose() {
    if (!memory_) return;
    release();
    memory_->changed_();
    std::erase(memory_->textures_, this);
    memory_ = nullptr;
    restore = nullptr;
}

}  // namespace platform
