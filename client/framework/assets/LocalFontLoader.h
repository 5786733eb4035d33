#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Fonts;
class Texture;
class Tweener;
}  // namespace platform

namespace quill {

class AssetFiles;
class Debug;
class TextureFiles;

/// Registers the packaged fonts, one at a time.
class LocalFontLoader {
public:
    void createFonts(std::function<void()> callback);

private:
    void load(std::size_t next, std::function<void()> callback);
    std::string read(const std::string& name);

    Inject<AssetFiles> files_;
    Inject<platform::Fonts> fonts_;
    Inject<platform::Tweener> tweener_;
    Inject<TextureFiles> textures_;
    Inject<Debug> debug_;
    // Kept for the day on which the GPU loses them.
    std::vector<std::shared_ptr<platform::Texture>> letters_;
    platform::Lifetime life_;
};

}  // namespace quill
