#pragma once

#include <memory>
#include <string>

#include "base/Inject.h"
#include "platform/display/Texture.h"

namespace platform {
class Display;
}

namespace quill {

class PictureDecoder;
class TextureRestore;

/// Makes textures of picture files. They come back by themselves when the GPU has lost them.
class TextureFiles {
public:
    /// False while the file is being decoded; load() would have to wait for it.
    bool prepare(const std::string& path);
    platform::Result<std::shared_ptr<platform::Texture>> load(
        const std::string& path, platform::TextureOptions options = {});

private:
    Inject<PictureDecoder> decoder_;
    Inject<platform::Display> display_;
    Inject<TextureRestore> restore_;
};

}  // namespace quill
