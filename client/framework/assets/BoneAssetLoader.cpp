#include "client/framework/assets/BoneAssetLoader.h"

#include <stdexcept>

#include "client/framework/assets/AssetFiles.h"
#include "client/framework/assets/TextureRestore.h"
#include "platform/display/Atlas.h"
#include "platform/skeleton/Armature.h"
#include "platform/skeleton/SkeletonFactory.h"

namespace quill {

INJECTABLE(BoneAssetLoader)

BoneAssetLoader::BoneAssetLoader() = default;
BoneAssetLoader::~BoneAssetLoader() = default;

void BoneAssetLoader::postConstruct() {
    factory_ = std::make_unique<platform::SkeletonFactory>(*display_);
}

std::shared_ptr<platform::Armature> BoneAssetLoader::createAnimation(
    const std::string& name) const {
    if (name.empty()) throw std::invalid_argument("cannot be null");
    return factory_->build(name);
}

std::string BoneAssetLoader::load(const std::string& name) {
    const std::string path = name + ".png";
    const auto file = files_->read(path);
    if (!file) return file.error().text;
    const auto parsed = factory_->parse(*file, name);
    if (!parsed) return parsed.error().text;
    restore_->add(factory_->atlas(name)->texture(), path);
    names_.insert(name);
    return {};
}

void BoneAssetLoader::release(const std::string& name) {
    factory_->remove(name);
    names_.erase(name);
}

}  // namespace quill
