#pragma once

#include <functional>
#include <memory>
#include <span>

#include "platform/display/gpu/RenderTarget.h"
#include "platform/display/gpu/TextureMemory.h"

namespace platform {

class Canvas;
class DisplayObject;
class Renderer;

/// Everything of a display that lives on the GPU. Without one it keeps the textures' sizes and
/// draws nothing.
class Gpu {
public:
    /// Uses the GL context that is current. `changed` hears of every change of a picture.
    Gpu(bool wanted, std::function<void()> changed);
    ~Gpu();

    bool isThere() const { return renderer_ != nullptr; }
    TextureMemory& textures() { return textures_; }

    struct Effort {
        int drawCalls = 0;
        int patches = 0;
    };
    /// Draws the objects on the screen, one above the other.
    Effort draw(std::span<DisplayObject* const> objects, int width, int height);
    /// A filter that was drawn last time has other values now.
    bool hasOldFilters() const;

    /// Draws them into the texture instead.
    void draw(std::span<DisplayObject* const> objects, const std::shared_ptr<GpuTexture>& texture);
    Bitmap photograph(std::span<DisplayObject* const> objects, int width, int height);

    /// Throws the context away with all that is in it. Textures are empty then.
    Done renewContext();

private:
    void begin();

    TextureMemory textures_;
    RenderTargets targets_;
    std::shared_ptr<GpuTexture> white_;
    std::unique_ptr<Renderer> renderer_;
    std::unique_ptr<Canvas> canvas_;
};

}  // namespace platform
