#include "client/core/content/CMSSwitcher.h"

#include "base/FastEventBus.h"
#include "client/core/content/CMSLoader.h"
#include "client/core/content/LoadLatestCMSAvailable.h"

namespace quill {

INJECTABLE(CMSSwitcher)

void CMSSwitcher::loadSpecificVersion(const std::string& version,
                                      std::function<void(bool)> callback) {
    if (version.empty() || loaded_.contains(version)) return callback(true);
    const auto loaded = [this, version, callback](const CMSLoader::Data& data) {
        if (!data || !CMSLoader::isValid(*data)) return callback(false);
        if (loaded_.insert(version).second) fastBus_->send(CMSVersionEvent::LOADED, {version});
        callback(true);
    };
    loader_->request(version, loaded, [callback] { callback(false); });
}

void CMSSwitcher::loadLatest(VersionCallback callback, bool silent) {
    const auto answer = [this, callback](bool success) {
        if (!success) return callback({});
        const std::string version = loader_->getLatestKnownVersion();
        loadSpecificVersion(version, [callback, version](bool loaded) {
            callback(loaded ? version : std::string());
        });
    };
    loader_->loadLatestServerVersion(answer, silent);
}

void CMSSwitcher::loadLatestOrFail(VersionCallback callback, bool silent) {
    loadLatest(
        [callback = std::move(callback)](const std::string& version) {
            if (!version.empty()) callback(version);
        },
        silent);
}

void CMSSwitcher::loadLatestCmsAvailable(VersionCallback callback, double timeout) {
    if (!callback) callback = [](const std::string&) {};
    latestAvailable_->execute(std::move(callback), timeout);
}

void CMSSwitcher::clearLatestVersionCache() { loader_->resetLatestVersionCacheExpire(); }

}  // namespace quill
