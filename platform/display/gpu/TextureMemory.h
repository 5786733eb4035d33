#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <vector>

#include "platform/display/Texture.h"

namespace platform {

class GpuTexture;

/// Knows all textures of one display, so that they can be made anew after a loss.
class TextureMemory {
public:
    /// `changed` hears of every change of a picture.
    TextureMemory(bool hasGpu, std::function<void()> changed);
    ~TextureMemory();

    bool hasGpu() const { return hasGpu_; }
    std::size_t bytes() const;

    /// Empty storage, or the reason why there is none.
    Result<std::shared_ptr<GpuTexture>> make(int width, int height, TextureOptions options);

    /// Gives the memory of released textures back; never while something is recorded.
    void tidy();

    /// To be called while the old context is still there, then with the new one.
    void dropAll();
    void allocateAll();
    void restoreAll();

private:
    friend class GpuTexture;

    bool hasGpu_;
    int largest_;
    std::function<void()> changed_;
    std::vector<GpuTexture*> textures_;
    std::vector<unsigned> released_;
    int context_ = 0;
};

}  // namespace platform
