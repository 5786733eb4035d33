#include "client/core/content/CMSLoader.h"

#include "base/FastEventBus.h"
#include "base/Inject.h"
#include "base/ServerLoaded.h"
#include "client/core/content/CMSStorageKeys.h"
#include "client/core/content/CMSVersionListLoader.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/localization/LocaleModel.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Api.h"

namespace quill {

/// Once a week, removes the content versions from the device that weren't used for a week.
class CMSLocalPrune {
public:
    void execute();

private:
    bool isNeeded(const std::string& version) const;
    double millisecondsSince(const std::string& repo, const char* key) const;

    Inject<CMSVersionListLoader> list_;
    Inject<ILocalStorage> storage_;
    Inject<FastEventBus> fastBus_;
    Inject<platform::Clock> clock_;
};

INJECTABLE(CMSLocalPrune)

namespace Keys = CMSStorageKeys;

namespace {
constexpr double WEEK = 604'800'000;  // milliseconds
}

void CMSLocalPrune::execute() {
    if (millisecondsSince(Keys::PRUNE, Keys::LAST_PRUNE_TIME) < WEEK) return;
    storage_->setData(Keys::PRUNE, Keys::LAST_PRUNE_TIME, clock_->wallTime());
    for (const std::string& version : list_->get()) {
        if (isNeeded(version)) continue;
        storage_->remove(Keys::VERSION + version, Keys::DATA);
        storage_->remove(Keys::VERSION + version, Keys::ACCESS_TIME);
        list_->remove(version);
        fastBus_->send(CMSVersionEvent::DELETED, {version});
    }
}

bool CMSLocalPrune::isNeeded(const std::string& version) const {
    return millisecondsSince(Keys::VERSION + version, Keys::ACCESS_TIME) < WEEK ||
           version == storage_->getAsString(Keys::INDEX, Keys::LATEST_KNOWN_VERSION);
}

// Since 1970 when the time was never kept.
double CMSLocalPrune::millisecondsSince(const std::string& repo, const char* key) const {
    return static_cast<double>(clock_->wallTime()) - toReal(storage_->getData(repo, key));
}

INJECTABLE(CMSLoader)

namespace {
constexpr std::uint32_t LATEST_CMS_VERSION_CACHE_EXPIRE = 900'000;  // milliseconds
}  // namespace

void CMSLoader::postConstruct() {
    meta_->addListener(life_, this, &CMSLoader::onLatest);
    listen(CMSVersionEvent::DELETED, &CMSLoader::onDeleted);
}

// --- The latest version

void CMSLoader::loadLatestServerVersion(std::function<void(bool)> callback, bool silent,
                                        double timeout) {
    const auto age =
        static_cast<std::uint32_t>(clock_->elapsed()) - static_cast<std::uint32_t>(cachedAt_);
    if (!latestCached_.empty() && age <= LATEST_CMS_VERSION_CACHE_EXPIRE) return callback(true);
    const auto judge = [](const wire::LatestContent& latest) {
        return latest.version.empty() ? Judgement::OTHERS : Judgement::RIGHT;
    };
    meta_->ask(metaQuestion(wire::GetLatestContent(), judge,
                            {.timeout = timeout, .background = silent, .isShared = true}),
               std::move(callback));
}

void CMSLoader::onLatest(const wire::LatestContent& latest) {
    if (latest.version.empty()) return;
    latestKnown_ = latestCached_ = latest.version;
    cachedAt_ = clock_->elapsed();
    storage_->setData(Keys::INDEX, Keys::LATEST_KNOWN_VERSION, json::value(latest.version));
}

std::string CMSLoader::getLatestKnownVersion() {
    if (latestKnown_.empty()) {
        latestKnown_ = storage_->getAsString(Keys::INDEX, Keys::LATEST_KNOWN_VERSION);
    }
    return latestKnown_;
}

void CMSLoader::onDeleted(const CMSVersion& deleted) {
    if (latestCached_ == deleted.version) latestCached_.clear();
    if (latestKnown_ != deleted.version) return;
    latestKnown_.clear();
    storage_->remove(Keys::INDEX, Keys::LATEST_KNOWN_VERSION);
    loadLatestServerVersion([](bool) {}, true);
}

// --- The data of a version

bool CMSLoader::isValid(const json::object& data) {
    return CMSModel::hasRows(platform::member(data, "Building"));
}

void CMSLoader::request(const std::string& version, std::function<void(Data)> callback,
                        std::function<void()> failed) {
    prune_->execute();
    const Data data = find(version);
    if (!data) {
        return fetch(
            wire::Api::CONTENT, version,
            [this, version, callback](const json::value& reply) { callback(take(version, reply)); },
            std::move(failed));
    }
    save(version, data);
    if (cms_->hasLocale(version, locale_->language())) return callback(data);
    fetch(
        wire::Api::CONTENT_LANGUAGE, version,
        [this, version, data, callback](const json::value& reply) {
            callback(takeLanguage(version, data, reply));
        },
        std::move(failed));
}

CMSLoader::Data CMSLoader::find(const std::string& version) {
    if (auto data = cms_->get(version)) return data;
    json::value stored = storage_->getData(Keys::VERSION + version, Keys::DATA);
    if (stored.is_object() && isValid(stored.get_object())) {
        return std::make_shared<const json::object>(std::move(stored.get_object()));
    }
    // What was damaged on the device is fetched anew.
    storage_->remove(Keys::VERSION + version, Keys::DATA);
    return nullptr;
}

void CMSLoader::fetch(const char* name, const std::string& version,
                      std::function<void(const json::value&)> callback,
                      std::function<void()> failed) {
    const auto request = std::make_shared<RemoteRequest>(name);
    request->vars = wire::write(wire::ContentWish{version, locale_->language()});
    request->onFail = std::move(failed);
    http_->get(request, life_.guard(std::move(callback)));
}

CMSLoader::Data CMSLoader::take(const std::string& version, const json::value& reply) {
    if (!reply.is_object() || !isValid(reply.get_object())) {
        latestCached_.clear();
        latestKnown_.clear();
        return nullptr;
    }
    const auto data = std::make_shared<json::object>(reply.get_object());
    platform::eraseKey(*data, "version");
    save(version, data);
    return data;
}

CMSLoader::Data CMSLoader::takeLanguage(const std::string& version, const Data& data,
                                        const json::value& reply) {
    wire::ContentTexts texts;
    if (reply.is_object()) texts = wire::read<wire::ContentTexts>(reply.get_object());
    // Texts in another language are better than none.
    if (!texts.Localization.is_structured()) return data;
    const auto translated = std::make_shared<json::object>(*data);
    wire::write(std::move(texts), *translated);
    save(version, translated, true);
    return translated;
}

void CMSLoader::save(const std::string& version, const Data& data, bool rewrite) {
    const std::string repo = Keys::VERSION + version;
    if (rewrite || !storage_->has(repo, Keys::DATA)) {
        list_->add(version);
        storage_->setData(repo, Keys::DATA, *data);
    }
    storage_->setData(repo, Keys::ACCESS_TIME, clock_->wallTime());
    cms_->set(version, data);
}

}  // namespace quill
