#include "client/framework/assets/TextureFiles.h"

#include "client/framework/assets/AssetFiles.h"
#include "client/framework/assets/TextureRestore.h"
#include "platform/display/Display.h"

namespace quill {

INJECTABLE(TextureFiles)

platform::Result<std::shared_ptr<platform::Texture>> TextureFiles::load(
    const std::string& path, platform::TextureOptions options) {
    const auto file = files_->read(path);
    const auto bitmap = file ? platform::decodePicture(*file) : file.error();
    if (!bitmap) return bitmap.error();
    auto texture = display_->makeTexture(*bitmap, options);
    if (texture) restore_->add(*texture, path);
    return texture;
}

}  // namespace quill
