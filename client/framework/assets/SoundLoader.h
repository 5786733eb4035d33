#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/framework/assets/AssetQueue.h"

namespace platform {
class Sound;
class SoundDevice;
}  // namespace platform

namespace quill {

class AssetFiles;

/// Sounds, by their names below "sound/".
class SoundLoader : public AssetQueue {
public:
    std::shared_ptr<platform::Sound> get(const std::string& name) const;
    bool has(const std::string& name) const override { return sounds_.contains(name); }

private:
    std::string load(const std::string& name) override;
    void release(const std::string& name) override { sounds_.erase(name); }
    std::vector<std::string> filesOf(const std::string& name) const override {
        return {"sound/" + name + ".mp3"};
    }
    std::vector<std::string> held() const override { return namesOf(sounds_); }

    Inject<AssetFiles> files_;
    Inject<platform::SoundDevice> device_;
    std::map<std::string, std::shared_ptr<platform::Sound>> sounds_;
};

}  // namespace quill
