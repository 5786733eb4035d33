#include "client/framework/assets/TextureAtlasLoader.h"

#include <stdexcept>

#include "client/framework/assets/AssetFiles.h"
#include "client/framework/assets/TextureFiles.h"
#include "platform/display/Atlas.h"

namespace quill {

INJECTABLE(TextureAtlasLoader)

const platform::Atlas& TextureAtlasLoader::atlas(const std::string& sheet,
                                                 const std::string& key) const {
    const auto found = atlases_.find(sheet);
    if (found == atlases_.end()) {
        throw std::runtime_error("atlas is not loaded " + sheet + " " + key);
    }
    return *found->second;
}

std::shared_ptr<platform::Texture> TextureAtlasLoader::getTexture(const std::string& sheet,
                                                                  const std::string& key) const {
    return atlas(sheet, key).find(key);
}

std::vector<std::shared_ptr<platform::Texture>> TextureAtlasLoader::getTextureList(
    const std::string& sheet, const std::string& key) const {
    return atlas(sheet, key).startingWith(key);
}

bool TextureAtlasLoader::prepare(const std::string& sheet) {
    return textures_->prepare(sheet + ".png") && textures_->prepare(sheet + ".jpg");
}

std::string TextureAtlasLoader::load(const std::string& sheet) {
    const auto picture = textures_->load(sheet + ".png");
    // Sheets without transparency are packed as photographs are.
    const auto texture = picture ? picture : textures_->load(sheet + ".jpg");
    if (!texture) return picture.error().text;
    const auto list = files_->read(sheet + ".xml");
    if (!list) return list.error().text;
    const auto atlas = platform::Atlas::read(*list, *texture);
    if (!atlas) return atlas.error().text;
    atlases_[sheet] = *atlas;
    return {};
}

}  // namespace quill
