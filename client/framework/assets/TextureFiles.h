#pragma once

#include <memory>
#include <string>

#include "base/Inject.h"
#include "platform/display/Texture.h"

namespace platform {
class Display;
}

namespace quill {

class AssetFiles;
class TextureRestore;

/// Makes textures of picture files. They come back by themselves when the GPU has lost them.
class TextureFiles {
public:
    platform::Result<std::shared_ptr<platform::Texture>> load(
        const std::string& path, platform::TextureOptions options = {});

private:
    Inject<AssetFiles> files_;
    Inject<platform::Display> display_;
    Inject<TextureRestore> restore_;
};

}  // namespace quill
