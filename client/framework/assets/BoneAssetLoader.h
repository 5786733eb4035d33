#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "client/framework/assets/AssetQueue.h"

namespace platform {
class Armature;
class Display;
class SkeletonFactory;
}  // namespace platform

namespace quill {

class AssetFiles;
class TextureRestore;

/// Figures that move on bones.
class BoneAssetLoader : public AssetQueue {
public:
    BoneAssetLoader();
    ~BoneAssetLoader() override;
    void postConstruct();

    /// A new figure; null when its file isn't loaded.
    std::shared_ptr<platform::Armature> createAnimation(const std::string& name) const;
    bool has(const std::string& name) const override { return names_.contains(name); }
    platform::SkeletonFactory& factory() const { return *factory_; }

private:
    std::string load(const std::string& name) override;
    void release(const std::string& name) override;
    std::vector<std::string> filesOf(const std::string& name) const override {
        return {name + ".png"};
    }
    std::vector<std::string> held() const override { return {names_.begin(), names_.end()}; }

    Inject<AssetFiles> files_;
    Inject<platform::Display> display_;
    Inject<TextureRestore> restore_;
    std::unique_ptr<platform::SkeletonFactory> factory_;
    std::set<std::string> names_;
};

}  // namespace quill
