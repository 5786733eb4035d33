#pragma once

#include <memory>
#include <vector>

#include "platform/display/gpu/GpuTexture.h"

namespace platform {

class TextureMemory;

/// A texture that can be drawn into.
class RenderTarget {
public:
    explicit RenderTarget(std::shared_ptr<GpuTexture> texture);
    ~RenderTarget();
    RenderTarget(const RenderTarget&) = delete;
    RenderTarget& operator=(const RenderTarget&) = delete;

    const std::shared_ptr<GpuTexture>& texture() const { return texture_; }
    unsigned framebuffer() const { return framebuffer_; }
    /// What was drawn is gone with the GPU context that held it.
    bool isLost() const;

private:
    std::shared_ptr<GpuTexture> texture_;
    unsigned framebuffer_ = 0;
    int context_;
};

/// Render targets that are needed for a moment only, kept for the next one who needs the same.
class RenderTargets {
public:
    explicit RenderTargets(TextureMemory& memory) : memory_(memory) {}

    /// At least so large; null when there is no memory. Free again when nobody else holds it.
    std::shared_ptr<RenderTarget> take(int width, int height);
    /// To be called once a frame: gives back what has not been needed for a while.
    void tidy();
    void clear() { targets_.clear(); }

private:
    struct Kept {
        std::shared_ptr<RenderTarget> target;
        int idleFrames = 0;
    };

    TextureMemory& memory_;
    std::vector<Kept> targets_;
};

}  // namespace platform
