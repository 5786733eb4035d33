/*
 * Loads content versions through the loader and announces each one once, however many callers ask
 * for it. A version counts as loaded when its data passed the loader's check; failures are not
 * remembered, so the next call requests the data again. For callers that need some version however
 * long it takes, a helper asks the server, tries the latest known version and repeats with pauses
 * until a load succeeds. Callers that come meanwhile wait in one list and are served together.
 */
#include "client/core/content/CMSSwitcher.h"

#include <utility>
#include <vector>

#include "base/BusListener.h"
#include "base/FastEventBus.h"
#include "client/core/content/CMSLoader.h"

namespace quill {

/// Brings some content version into memory, however long that takes: the latest that is known, if
/// only from an earlier run.
class LoadLatestCMSAvailable : public BusListener {
public:
    using Callback = std::function<void(const std::string& version)>;

    /// Whoever calls while a load runs is served by that one.
    void execute(Callback callback, double timeout);

private:
    void ask(double timeout);
    void loadLatestKnown();
    void load(const std::string& version);
    void finish(const std::string& version);

    Inject<CMSLoader> loader_;
    Inject<CMSSwitcher> versions_;
    std::vector<Callback> waiting_;
    bool loading_ = false;
};

INJECTABLE(LoadLatestCMSAvailable)

void LoadLatestCMSAvailable::execute(Callback callback, double timeout) {
    waiting_.push_back(std::move(callback));
    // exchange() sets the flag and returns its old value, so the first caller starts the load; the
    // timeouts of those who join it are not used.
    if (!std::exchange(loading_, true)) ask(timeout);
}

void LoadLatestCMSAvailable::ask(double timeout) {
    loader_->loadLatestServerVersion([this](bool) { loadLatestKnown(); }, true, timeout);
}

void LoadLatestCMSAvailable::loadLatestKnown() {
    const std::string version = loader_->getLatestKnownVersion();
    if (version.empty()) {
        after(0.1, &LoadLatestCMSAvailable::ask, 5);
    } else {
        load(version);
    }
}

void LoadLatestCMSAvailable::load(const std::string& version) {
    versions_->loadSpecificVersion(version, [this, version](bool success) {
        if (success) return finish(version);
        // The server may have dropped the version since it was the latest.
        loader_->loadLatestServerVersion([](bool) {}, true);
        // The latest known version is read anew by then, so an answer to the request above can
        // change which one is tried.
        after(5, &LoadLatestCMSAvailable::loadLatestKnown);
    });
}

void LoadLatestCMSAvailable::finish(const std::string& version) {
    loading_ = false;
    for (const Callback& callback : std::exchange(waiting_, {})) callback(version);
}

INJECTABLE(CMSSwitcher)

void CMSSwitcher::loadSpecificVersion(const std::string& version,
                                      std::function<void(bool)> callback) {
    // Here the callback runs before this method returns, so callers must be ready for it at once.
    if (version.empty() || loaded_.contains(version)) return callback(true);
    const auto loaded = [this, version, callback](const CMSLoader::Data& data) {
        if (!data || !CMSLoader::isValid(*data)) return callback(false);
        // Two requests for one version may overlap; insert() reports true for the first to arrive,
        // so LOADED is sent once.
        if (loaded_.insert(version).second) fastBus_->send(CMSVersionEvent::LOADED, {version});
        callback(true);
    };
    loader_->request(version, loaded, [callback] { callback(false); });
}

void CMSSwitcher::loadLatest(VersionCallback callback, bool silent) {
    const auto answer = [this, callback](bool success) {
        if (!success) return callback({});
        // Should this be empty, loadSpecificVersion() reports success, and the callback still gets
        // an empty version, the same as after a failure.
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
    // The callback is called unchecked in the end, and an empty std::function would throw.
    if (!callback) callback = [](const std::string&) {};
    latestAvailable_->execute(std::move(callback), timeout);
}

void CMSSwitcher::clearLatestVersionCache() { loader_->resetLatestVersionCacheExpire(); }

}  // namespace quill
