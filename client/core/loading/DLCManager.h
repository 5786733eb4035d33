#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/GrowingPause.h"
#include "client/controller/BusDispatcher.h"
#include "client/core/loading/DLC.h"
#include "platform/net/Http.h"

namespace platform {
class Network;
}

namespace quill {

class DialogPopupController;
class IFileStorage;
class LocalConfig;
struct AssetDownloads;
struct CMSVersion;

struct DownloadProgress {
    double percent = 0;  // from 0 to 1
};
struct DownloadResult {
    bool result = false;
};

/// Keeps the files of the content complete on this device: what the package lacks is downloaded,
/// one file at a time. An interrupted run goes on with what is still missing.
class DLCManager : public BusDispatcher {
public:
    static constexpr Event<DownloadProgress> PROGRESS{"mainDownloadProgress"};
    static constexpr Event<DownloadResult> COMPLETE{"DLCManager.Complete"};

    void postConstruct();

    /// Does nothing while a run is going on.
    void downloadMissingDLC();
    bool inProgress() const { return isRunning_; }
    /// Whether every file of the current content is there.
    bool isComplete();

private:
    /// See AssetDownloads.
    bool reloadCorruptedFiles(const std::vector<std::string>& paths, std::function<void()> done);
    void onVersion(const CMSVersion& version);
    void onStorageError();
    void fetchNext();
    void fetch(const DLCMapping& file);
    void onReply(const DLCMapping& file, const platform::Result<platform::HttpReply>& reply);
    void onSaved(bool isSaved);
    void retry(const DLCMapping& file);
    void tellProgress(std::int64_t received, std::int64_t expected);
    void end(bool result);
    std::vector<DLCMapping> listMissing() const;

    Inject<AssetDownloads> downloads_;
    Inject<DLCModel> content_;
    Inject<DialogPopupController> dialogs_;
    Inject<IFileStorage> files_;
    Inject<LocalConfig> config_;
    Inject<platform::Network> network_;
    std::vector<DLCMapping> wanted_;
    // The run: what is still to be fetched, from its end.
    std::vector<DLCMapping> waiting_;
    std::size_t total_ = 0;
    GrowingPause pause_{2, 16};
    bool isRunning_ = false;
    std::unique_ptr<platform::HttpCall> call_;
    std::vector<std::function<void()>> repairs_;
};

}  // namespace quill
