#include "framework/assets/ImageLoader.h"

#include "framework/assets/AssetFiles.h"
#include "framework/assets/TextureRestore.h"
#include "platform/display/Display.h"

namespace client {

INJECTABLE(ImageLoader)

std::shared_ptr<platform::Texture> ImageLoader::get(const std::string& name) const {
    const auto found = images_.find(name);
    return found == images_.end() ? nullptr : found->second;
}

std::string ImageLoader::load(const std::string& name) {
    const std::string path = "img/" + name;
    const auto file = files_->read(path);
    if (!file) return file.error().text;
    const auto bitmap = platform::decodePicture(*file);
    if (!bitmap) return bitmap.error().text;
    const auto texture = display_->makeTexture(*bitmap);
    if (!texture) return texture.error().text;
    restore_->add(*texture, path);
    images_[name] = *texture;
    return {};
}

void ImageLoader::release(const std::string& name) {
    images_.at(name)->dispose();
    images_.erase(name);
}

std::vector<std::string> ImageLoader::held() const {
    std::vector<std::string> names;
    for (const auto& entry : images_) names.push_back(entry.first);
    return names;
}

}  // namespace client
