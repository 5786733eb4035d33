#pragma once

#include <memory>
#include <string>

#include "base/FastEventBus.h"
#include "base/Inject.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Texture;
}

namespace quill {

class AssetFiles;

/// Brings the pictures back after the GPU has lost them, by reading their files again.
class TextureRestore : public platform::EventDispatcher {
public:
    static constexpr Event<> RESTORED{"texturesRestored"};
    /// A picture could not be brought back.
    static constexpr Event<> FAILED{"TextureRestore.FAILED"};

    /// The file is looked for at the path whenever the texture is lost.
    void add(const std::shared_ptr<platform::Texture>& texture, const std::string& path);

private:
    void restore(const std::weak_ptr<platform::Texture>& texture, const std::string& path,
                 int attempts);
    void oneDone();

    Inject<AssetFiles> files_;
    Inject<platform::Tweener> tweener_;
    platform::Lifetime life_;
    int lost_ = 0;
};

}  // namespace quill
