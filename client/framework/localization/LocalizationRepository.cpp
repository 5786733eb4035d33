#include "client/framework/localization/LocalizationRepository.h"

#include <boost/algorithm/string/replace.hpp>
#include <stdexcept>

#include "base/Debug.h"
#include "base/Injector.h"
#include "client/framework/assets/AssetFiles.h"
#include "client/framework/localization/LocaleModel.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "platform/data/Xml.h"
#include "platform/files/Files.h"
#include "platform/tween/Tweener.h"

namespace quill {

/// Reads one file of texts in a later frame, and again when that fails. Its end stops it.
class LoadLocalizationFile {
public:
    /// Calls back when the file's texts are in the index.
    void load(const std::string& path, TextMap<std::string>& index, std::function<void()> callback);

private:
    void readLater(double seconds);
    void read();

    Inject<PackagedFiles> packaged_;
    Inject<platform::Tweener> tweener_;
    Inject<Debug> debug_;
    std::string path_;
    TextMap<std::string>* index_ = nullptr;
    std::function<void()> callback_;
    int failures_ = 0;
    platform::Lifetime life_;
};

INJECTABLE(LoadLocalizationFile)
INJECTABLE(LocalizationRepository)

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

std::string fillPlaceholders(std::string text, const std::vector<std::string>& values) {
    std::size_t from = 0;
    for (const std::string& value : values) {
        const std::size_t place = text.find("#*", from);
        if (place == text.npos) break;
        text.replace(place, 2, value);
        from = place + value.size();
    }
    return text;
}

LocalizationRepository::LocalizationRepository() = default;
LocalizationRepository::~LocalizationRepository() = default;

void LocalizationRepository::postConstruct() {
    listen(LocalizationEvent::LOCALE_CHANGED, &LocalizationRepository::readOwnLanguage);
    read(own_, locale_->language());
    read(english_, LocaleModel::DEFAULT);
}

void LocalizationRepository::requestLoad() {
    if (own_.isReady()) readOwnLanguage();
}

void LocalizationRepository::readOwnLanguage() { read(own_, locale_->language()); }

void LocalizationRepository::read(Folder& folder, const std::string& language) {
    const std::string path = "localization/" + language;
    const auto files = packaged_->files.list(path);
    if (files.empty()) throw std::runtime_error("no directory " + path);
    folder = {};
    folder.filesLeft = files.size();
    for (const std::string& file : files) {
        const auto loader = injector_->instantiate<LoadLocalizationFile>();
        folder.loaders.push_back(loader);
        loader->load(path + "/" + file, folder.texts, [this, &folder] { onFileRead(folder); });
    }
}

void LocalizationRepository::onFileRead(Folder& folder) {
    if (--folder.filesLeft == 0 && textReady()) send(LocalizationEvent::TEXT_READY);
}

std::string LocalizationRepository::getText(std::string_view key,
                                            const std::vector<std::string>& values) const {
    const auto find = [key](const Folder& folder) {
        const auto found = folder.texts.find(key);
        return found == folder.texts.end() ? std::string() : found->second;
    };
    std::string text = find(own_);
    const bool isQuoted = !text.empty() && locale_->language() != LocaleModel::DEFAULT;
    if (text.empty()) text = find(english_);
    text = fillPlaceholders(std::move(text), values);
    boost::replace_all(text, "\\n", "\n");
    std::erase(text, '\r');
    if (isQuoted && text.size() >= 2) {
        text = text.substr(1, text.size() - 2);
        boost::replace_all(text, "\\\"", "\"");
    }
    return text;
}

}  // namespace quill
