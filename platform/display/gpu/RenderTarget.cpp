/*
 * Ties a texture to a framebuffer and keeps a pool of such targets for short uses. The pool holds
 * one reference to each; a higher use count means that somebody else has the target, which then is
 * neither handed out nor dropped by tidy.
 */
#include "platform/display/gpu/RenderTarget.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>

#include "platform/display/gpu/TextureMemory.h"

namespace platform {
namespace {

constexpr int KEPT_FRAMES = 60;

// Powers of two have exact texture coordinates.
int sideFor(int pixels) { return static_cast<int>(std::bit_ceil(std::max(16U, unsigned(pixels)))); }

}  // namespace

RenderTarget::RenderTarget(std::shared_ptr<GpuTexture> texture)
    : texture_(std::move(texture)), context_(texture_->context()) {
    glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_->id(), 0);
}

RenderTarget::~RenderTarget() {
    // The number went with its context and might name another framebuffer in the new one.
    if (!isLost()) glDeleteFramebuffers(1, &framebuffer_);
}

bool RenderTarget::isLost() const { return texture_->context() != context_; }

std::shared_ptr<RenderTarget> RenderTargets::take(int width, int height) {
    const int wide = sideFor(width);
    const int high = sideFor(height);
    for (Kept& kept : targets_) {
        const GpuTexture& texture = *kept.target->texture();
        // Sizes are compared after rounding up: 300 x 200 asks for 512 x 256. A target that is
        // taken again still shows what was drawn before.
        if (kept.target.use_count() > 1 || texture.width() != wide || texture.height() != high) {
            continue;
        }
        kept.idleFrames = 0;
        return kept.target;
    }
    auto texture = memory_.make(wide, high, {});
    if (!texture) return nullptr;
    targets_.push_back({std::make_shared<RenderTarget>(*texture)});
    return targets_.back().target;
}

void RenderTargets::tidy() {
    std::erase_if(targets_, [](Kept& kept) {
        // Counts only while the pool alone holds the target; the 61st such call since it was last
        // taken removes it.
        return kept.target.use_count() == 1 && ++kept.idleFrames > KEPT_FRAMES;
    });
}

}  // namespace platform
