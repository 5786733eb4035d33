#include "client/framework/assets/TextureFiles.h"

#include "client/framework/assets/PictureDecoder.h"
#include "client/framework/assets/TextureRestore.h"
#include "platform/display/Display.h"

namespace quill {

INJECTABLE(TextureFiles)

bool TextureFiles::prepare(const std::string& path) { return decoder_->prepare(path); }

platform::Result<std::shared_ptr<platform::Texture>> TextureFiles::load(
    const std::string& path, platform::TextureOptions options) {
    const auto bitmap = decoder_->take(path);
    if (!bitmap) return bitmap.error();
    auto texture = display_->makeTexture(**bitmap, options);
    if (texture) restore_->add(*texture, path);
    return texture;
}

}  // namespace quill
