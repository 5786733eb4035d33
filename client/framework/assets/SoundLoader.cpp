#include "client/framework/assets/SoundLoader.h"

#include "client/framework/assets/AssetFiles.h"
#include "platform/sound/SoundDevice.h"

namespace quill {

INJECTABLE(SoundLoader)

std::shared_ptr<platform::Sound> SoundLoader::get(const std::string& name) const {
    const auto found = sounds_.find(name);
    return found == sounds_.end() ? nullptr : found->second;
}

std::string SoundLoader::load(const std::string& name) {
    const auto file = files_->read("sound/" + name + ".mp3");
    if (!file) return file.error().text;
    const auto sound = device_->decode(*file);
    if (!sound) return sound.error().text;
    sounds_[name] = *sound;
    return {};
}

}  // namespace quill
