#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/framework/assets/AssetQueue.h"

namespace platform {
class Atlas;
class Texture;
}  // namespace platform

namespace quill {

class AssetFiles;
class TextureFiles;

/// The sheets: pictures with many named parts.
class TextureAtlasLoader : public AssetQueue {
public:
    /// The part of the sheet, or none. A sheet that isn't loaded is an error.
    std::shared_ptr<platform::Texture> getTexture(const std::string& sheet,
                                                  const std::string& key) const;
    /// All parts whose names begin with the key, by name.
    std::vector<std::shared_ptr<platform::Texture>> getTextureList(const std::string& sheet,
                                                                   const std::string& key) const;
    bool has(const std::string& sheet) const override { return atlases_.contains(sheet); }
    bool hasTextures() const { return !atlases_.empty(); }

private:
    bool prepare(const std::string& sheet) override;
    std::string load(const std::string& sheet) override;
    void release(const std::string& sheet) override { atlases_.erase(sheet); }
    std::vector<std::string> filesOf(const std::string& sheet) const override {
        return {sheet + ".png", sheet + ".jpg", sheet + ".xml"};
    }
    std::vector<std::string> held() const override { return namesOf(atlases_); }
    const platform::Atlas& atlas(const std::string& sheet, const std::string& key) const;

    Inject<AssetFiles> files_;
    Inject<TextureFiles> textures_;
    std::map<std::string, std::shared_ptr<platform::Atlas>> atlases_;
};

}  // namespace quill
