#include "client/framework/localization/LocalizationRepository.h"

#include <boost/algorithm/string/replace.hpp>
#include <stdexcept>

#include "base/Injector.h"
#include "client/framework/assets/AssetFiles.h"
#include "client/framework/localization/LoadLocalizationFile.h"
#include "client/framework/localization/LocaleModel.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "client/framework/localization/Placeholders.h"
#include "platform/files/Files.h"

namespace quill {

INJECTABLE(LocalizationRepository)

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
