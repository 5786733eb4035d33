#include "client/framework/localization/LoadLocalizationFile.h"

#include <stdexcept>
#include <utility>

#include "base/Debug.h"
#include "client/framework/assets/AssetFiles.h"
#include "platform/data/Xml.h"
#include "platform/files/Files.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(LoadLocalizationFile)

namespace {
constexpr double AFTER_DAMAGE = 2.5;
constexpr double AFTER_ERROR = 2;
constexpr int MOST_FAILURES = 5;
}  // namespace

void LoadLocalizationFile::load(const std::string& path, TextMap<std::string>& index,
                                std::function<void()> callback) {
    path_ = path;
    index_ = &index;
    callback_ = std::move(callback);
    readLater(0);
}

void LoadLocalizationFile::readLater(double seconds) {
    tweener_->after(seconds, life_, this, &LoadLocalizationFile::read);
}

void LoadLocalizationFile::read() {
    const auto text = packaged_->files.read(path_);
    if (!text) {
        debug_->trace("IO error: " + text.error().text);
        return readLater(AFTER_ERROR);
    }
    const auto root = platform::parseXml(*text);
    if (!root) {
        if (++failures_ == MOST_FAILURES) {
            throw std::runtime_error("loading localization file failed after 5 attempts");
        }
        return readLater(AFTER_DAMAGE);
    }
    for (const platform::XmlElement& element : root->children) {
        if (element.name != "string") continue;
        (*index_)[std::string(element.attribute("name"))] = element.text;
    }
    // The callback may end this object.
    const auto callback = std::move(callback_);
    callback();
}

}  // namespace quill
