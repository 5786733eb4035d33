/*
 * Repeats two steps, asking the server for the latest version and loading the latest one known,
 * until a load succeeds, then serves all waiting callers with that version.
 */
#include "client/core/content/LoadLatestCMSAvailable.h"

#include <utility>

#include "client/core/content/CMSLoader.h"
#include "client/core/content/CMSSwitcher.h"

namespace quill {

INJECTABLE(LoadLatestCMSAvailable)

void LoadLatestCMSAvailable::execute(Callback callback, double timeout) {
    waiting_.push_back(std::move(callback));
    if (!std::exchange(loading_, true)) ask(timeout);
}

void LoadLatestCMSAvailable::ask(double timeout) {
    // The outcome is ignored, because a version known from an earlier run will do when the server
    // doesn't answer.
    loader_->loadLatestServerVersion([this](bool) { loadLatestKnown(); }, true, timeout);
}

void LoadLatestCMSAvailable::loadLatestKnown() {
    const std::string version = loader_->getLatestKnownVersion();
    if (version.empty()) {
        // Nothing can be loaded yet, so the server is asked again, now with 5 as the timeout in
        // place of the caller's.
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
        after(5, &LoadLatestCMSAvailable::loadLatestKnown);
    });
}

void LoadLatestCMSAvailable::finish(const std::string& version) {
    // The flag is cleared and the list emptied before the calls, so a callback may call execute()
    // again and start a new load.
    loading_ = false;
    for (const Callback& callback : std::exchange(waiting_, {})) callback(version);
}

}  // namespace quill
