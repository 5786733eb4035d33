#include "client/core/content/CMSSwitcher.h"

#include "client/core/content/CMSLoader.h"
#include "client/core/content/LoadLatestCMSAvailable.h"

namespace quill {

INJECTABLE(CMSSwitcher)

void CMSSwitcher::loadLatest(VersionCallback callback, bool silent) {
    const auto answer = [this, callback](bool success) {
        if (!success) return callback({});
        const std::string version = loader_->getLatestKnownVersion();
        versions_.load(version, [callback, version](bool loaded) {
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
