#pragma once

#include <functional>
#include <set>
#include <string>

#include "base/Inject.h"

namespace quill {

class CMSLoader;
class FastEventBus;
class LoadLatestCMSAvailable;

/// Loads content versions for screens, matches and models: the way to take.
class CMSSwitcher {
public:
    /// For a match or a replay, which name the version that they are played with.
    void loadSpecificVersion(const std::string& version,
                             std::function<void(bool success)> callback);

    using VersionCallback = std::function<void(const std::string& version)>;
    /// Calls back with an empty version when the latest one can't be had. `silent` spares the
    /// player the dialog.
    void loadLatest(VersionCallback callback, bool silent = false);
    /// Calls back only on success.
    void loadLatestOrFail(VersionCallback callback, bool silent = false);
    /// Calls back as soon as some version is there, however long that takes; without a server it is
    /// the one of the last run.
    void loadLatestCmsAvailable(VersionCallback callback = {}, double timeout = 12);
    void clearLatestVersionCache();

private:
    Inject<CMSLoader> loader_;
    Inject<FastEventBus> fastBus_;
    Inject<LoadLatestCMSAvailable> latestAvailable_;
    std::set<std::string> loaded_;  // and announced
};

}  // namespace quill
