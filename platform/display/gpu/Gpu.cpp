/*
 * Draws display objects in two steps: a canvas records them between begin and end, then the
 * renderer plays the recording. The canvas for the screen lasts, so that it can be asked about the
 * filters of its last drawing, while each drawing into a texture gets a canvas of its own. They
 * share the white texture and the render targets. Renderer and canvas exist only after the private
 * begin, which needs a GL context.
 */
#include "platform/display/gpu/Gpu.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <stdexcept>

#include "platform/display/gpu/Canvas.h"
#include "platform/display/gpu/Renderer.h"

namespace platform {
namespace {

void record(Canvas& canvas, std::span<DisplayObject* const> objects, unsigned framebuffer,
            int width, int height) {
    canvas.begin(framebuffer, width, height);
    for (DisplayObject* object : objects) canvas.object(*object);
    canvas.end();
}

}  // namespace

// `targets_` is built from `textures_` and so has to be declared after it.
Gpu::Gpu(bool wanted, std::function<void()> changed)
    : textures_(wanted && SDL_GL_GetCurrentContext(), std::move(changed)), targets_(textures_) {
    if (textures_.hasGpu()) begin();
}

// Defined here because Canvas and Renderer are only declared in the header, and unique_ptr needs
// the whole type to delete them.
Gpu::~Gpu() = default;

void Gpu::begin() {
    auto white = textures_.make(4, 4, {});
    if (!white) throw std::runtime_error(white.error().text);
    white_ = *white;
    // 4 by 4 pixels of four bytes are 64 bytes, all at full value.
    white_->upload({4, 4, Bytes(64, '\xFF')});
    renderer_ = std::make_unique<Renderer>();
    canvas_ = std::make_unique<Canvas>(*white_, targets_);
}

// Needs isThere(). Framebuffer 0 is the window.
Gpu::Effort Gpu::draw(std::span<DisplayObject* const> objects, int width, int height) {
    textures_.tidy();
    targets_.tidy();
    record(*canvas_, objects, 0, width, height);
    return {renderer_->play(canvas_->recording()),
            static_cast<int>(canvas_->recording().patchCount())};
}

bool Gpu::hasOldFilters() const { return canvas_->hasOldFilters(); }

void Gpu::draw(std::span<DisplayObject* const> objects,
               const std::shared_ptr<GpuTexture>& texture) {
    if (!renderer_) return;
    const RenderTarget target(texture);
    Canvas canvas(*white_, targets_);
    record(canvas, objects, target.framebuffer(), texture->width(), texture->height());
    renderer_->play(canvas.recording());
    texture->setOpaque(canvas.isCovered());
}

Bitmap Gpu::photograph(std::span<DisplayObject* const> objects, int width, int height) {
    // Starts as transparent black, which is also the answer without a GPU or without memory for
    // the texture.
    Bitmap bitmap{width, height, Bytes(std::size_t(4) * width * height, '\0')};
    const auto texture = textures_.make(width, height, {});
    if (!renderer_ || !texture) return bitmap;
    draw(objects, *texture);
    const RenderTarget target(*texture);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, bitmap.pixels.data());
    return bitmap;
}

Done Gpu::renewContext() {
    // Asked first, because isThere looks at the renderer that is about to go.
    const bool wasThere = isThere();
    // The canvas was given the white texture and the targets, so it goes before them, and all of
    // it before the old context.
    canvas_ = nullptr;
    renderer_ = nullptr;
    white_ = nullptr;
    targets_.clear();
    textures_.dropAll();
    if (wasThere) {
        const SDL_GLContext old = SDL_GL_GetCurrentContext();
        const SDL_GLContext fresh = SDL_GL_CreateContext(SDL_GL_GetCurrentWindow());
        SDL_GL_DeleteContext(old);
        // Returns before begin, so isThere() is false from then on.
        if (!fresh) return Error{std::string("no new GPU context: ") + SDL_GetError()};
    }
    textures_.allocateAll();
    if (wasThere) begin();
    return done();
}

}  // namespace platform
