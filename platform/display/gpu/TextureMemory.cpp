/*
 * Keeps a list of the textures of a display and a list of GL numbers waiting to be deleted. When
 * the context is replaced, dropAll empties the textures, allocateAll gives them new, transparent
 * storage, and restoreAll lets their hooks draw the contents again, in this order.
 */
#include "platform/display/gpu/TextureMemory.h"

#include <epoxy/gl.h>
#include <fmt/format.h>

#include <algorithm>

#include "platform/display/gpu/GpuTexture.h"

namespace platform {

TextureMemory::TextureMemory(bool hasGpu, std::function<void()> changed)
    : hasGpu_(hasGpu), largest_(16384), changed_(std::move(changed)) {
    if (hasGpu) glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest_);
}

// The loop ends only because dispose takes the texture off the list. tidy comes last, to delete
// the numbers released by then.
TextureMemory::~TextureMemory() {
    while (!textures_.empty()) textures_.back()->dispose();
    tidy();
}

std::size_t TextureMemory::bytes() const {
    std::size_t sum = 0;
    for (const GpuTexture* texture : textures_) sum += texture->bytes();
    return sum;
}

Result<std::shared_ptr<GpuTexture>> TextureMemory::make(int width, int height,
                                                        TextureOptions options) {
    // Sizes from 1 up to and including largest_ pass; without a GPU that is 16384.
    if (width < 1 || height < 1 || width > largest_ || height > largest_) {
        return Error{fmt::format("no texture can have {} x {} pixels", width, height)};
    }
    auto texture = std::make_shared<GpuTexture>(this, width, height, options);
    if (!texture->allocate()) {
        return Error{fmt::format("no memory for a texture of {} x {} pixels", width, height)};
    }
    return texture;
}

// Strokes name textures by number, so deleting one between recording and playing would leave them
// without their picture.
void TextureMemory::tidy() {
    if (released_.empty()) return;
    glDeleteTextures(static_cast<int>(released_.size()), released_.data());
    released_.clear();
}

void TextureMemory::dropAll() {
    for (GpuTexture* texture : textures_) texture->release();
    tidy();
    // Raised last, once the old numbers are dealt with; targets made before can then tell that
    // they are lost.
    ++context_;
}

void TextureMemory::allocateAll() {
    for (GpuTexture* texture : textures_) texture->allocate();
    if (!hasGpu_) return;
    // New storage may hold anything.
    unsigned framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glClearColor(0, 0, 0, 0);
    for (const GpuTexture* texture : textures_) {
        // One framebuffer serves for all, with each texture attached in turn and cleared.
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->id(),
                               0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glDeleteFramebuffers(1, &framebuffer);
}

void TextureMemory::restoreAll() {
    // Hooks may make and release textures.
    const auto all = textures_;
    for (GpuTexture* texture : all) {
        // An earlier hook may have destroyed this texture, so the pointer is only compared until
        // it is found in the current list.
        if (std::find(textures_.begin(), textures_.end(), texture) == textures_.end()) continue;
        // Calls a copy, which outlives the texture if the hook releases it.
        if (const auto restore = texture->restore) restore();
    }
}

}  // namespace platform
