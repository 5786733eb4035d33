#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/framework/assets/AssetQueue.h"

namespace platform {
class Texture;
}

namespace quill {

class TextureFiles;

/// Single pictures, by their path below "img/".
class ImageLoader : public AssetQueue {
public:
    /// None when the picture isn't loaded or could not be read.
    std::shared_ptr<platform::Texture> get(const std::string& name) const;
    bool has(const std::string& name) const override { return images_.contains(name); }
    void remove(const std::string& name) {
        if (has(name)) release(name);
    }
    /// Single pictures are large: one that nobody shows any more is released at once.
    void removeReference(const std::string& name) override {
        AssetQueue::removeReference(name);
        if (!isReferenced(name)) unload(name);
    }

private:
    bool prepare(const std::string& name) override;
    std::string load(const std::string& name) override;
    void release(const std::string& name) override { images_.erase(name); }
    std::vector<std::string> filesOf(const std::string& name) const override {
        return {"img/" + name};
    }
    std::vector<std::string> held() const override { return namesOf(images_); }

    Inject<TextureFiles> textures_;
    std::map<std::string, std::shared_ptr<platform::Texture>> images_;
};

}  // namespace quill
