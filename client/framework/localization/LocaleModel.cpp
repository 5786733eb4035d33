#include "client/framework/localization/LocaleModel.h"

#include "base/Injector.h"
#include "client/framework/localization/LanguageRepository.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/app/Runtime.h"
#include "platform/data/Json.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(LocaleModel)

namespace {
constexpr const char* REPO = "localeSetting";
constexpr const char* KEY = "locale";
}  // namespace

void LocaleModel::postConstruct() {
    // The stores aren't bound yet when the first dispatcher is built, and this model with it.
    after(platform::NEXT_FRAME, &LocaleModel::choose);
}

void LocaleModel::choose() {
    if (!languages_->isLoaded()) {
        languages_->events().listen(LanguageRepository::LOADED, life_, this, &LocaleModel::choose);
        return;
    }
    languages_->events().unlisten(LanguageRepository::LOADED, this, &LocaleModel::choose);
    const auto offered = [this](const std::string& language) {
        return languages_->has(language) ? language : std::string(DEFAULT);
    };
    const std::string stored = injector_->get<ILocalStorage>().getAsString(REPO, KEY);
    if (stored.empty()) {
        const std::string detected = detectedLanguage();
        setLanguage(detected == "en" ? DEFAULT : offered(detected));
        return;
    }
    setLanguage(offered(stored));
    // A language that is no longer on offer may have led to the one that is current already.
    if (language_ != stored) remember();
}

void LocaleModel::setLanguage(const std::string& language) {
    if (language == language_) return;
    language_ = language;
    remember();
    send(LocalizationEvent::LOCALE_CHANGED);
}

std::string LocaleModel::detectedLanguage() const { return runtime_->language(); }

void LocaleModel::remember() {
    injector_->get<ILocalStorage>().setData(REPO, KEY, json::value(language_));
}

}  // namespace quill
