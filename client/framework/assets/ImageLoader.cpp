#include "client/framework/assets/ImageLoader.h"

#include "client/framework/assets/TextureFiles.h"

namespace quill {

INJECTABLE(ImageLoader)

std::shared_ptr<platform::Texture> ImageLoader::get(const std::string& name) const {
    const auto found = images_.find(name);
    return found == images_.end() ? nullptr : found->second;
}

bool ImageLoader::prepare(const std::string& name) { return textures_->prepare("img/" + name); }

std::string ImageLoader::load(const std::string& name) {
    const auto texture = textures_->load("img/" + name);
    if (!texture) return texture.error().text;
    images_[name] = *texture;
    return {};
}

}  // namespace quill
