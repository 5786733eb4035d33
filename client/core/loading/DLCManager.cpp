/*
 * Compares the files that the current content version wants with those on the device and fetches
 * the missing ones in turn. A run goes from downloadMissingDLC through fetchNext, fetch, onReply
 * and onSaved back to fetchNext, until nothing is missing or end reports a failure. isRunning_
 * keeps it to one run at a time. New versions and repairs that arrive meanwhile join the current
 * run.
 */
#include "client/core/loading/DLCManager.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/framework/assets/AssetQueue.h"
#include "client/framework/config/LocalConfig.h"
#include "client/framework/storage/GeneralLocalStorage.h"
#include "client/framework/storage/IFileStorage.h"
#include "platform/net/Network.h"
#include "rules/state/content/CMSModel.h"

namespace quill {

INJECTABLE(DLCManager)

namespace {

constexpr double LONGEST_PAUSE = 8;  // seconds; then a run gives up
constexpr int OK = 200;

}  // namespace

void DLCManager::postConstruct() {
    listen(CMSVersionEvent::LOADED, &DLCManager::onVersion);
    listen(GeneralLocalStorage::STORAGE_ERROR, &DLCManager::onStorageError);
    // Lets the asset code ask about downloads and request repairs through AssetDownloads, without
    // knowing this class.
    downloads_->isComplete = [this] { return isComplete(); };
    downloads_->reload = [this](const auto& paths, auto done) {
        return reloadCorruptedFiles(paths, std::move(done));
    };
}

void DLCManager::onStorageError() {
    dialogs_->basicWithTitle(localeText("dialog.storageError.title"),
                             localeText("dialog.storageError.body"));
}

void DLCManager::onVersion(const CMSVersion& version) {
    wanted_ = content_->getFiles(version.version);
    if (!isRunning_) {
        if (!isComplete()) downloadMissingDLC();
        return;
    }
    // The file on its way is in no list and may be queued again; fetchNext skips it if it has been
    // saved by then.
    const auto isWaiting = [&](const DLCMapping& file) {
        return std::ranges::find(waiting_, file.localLocation, &DLCMapping::localLocation) !=
               waiting_.end();
    };
    for (const DLCMapping& file : listMissing())
        if (!isWaiting(file)) waiting_.push_back(file);
    total_ = waiting_.size() + 1;  // one is on its way
}

std::vector<DLCMapping> DLCManager::listMissing() const {
    std::vector<DLCMapping> missing = wanted_;
    std::erase_if(missing,
                  [&](const DLCMapping& file) { return files_->hasFile(file.localLocation); });
    return missing;
}

bool DLCManager::isComplete() { return !isRunning_ && listMissing().empty(); }

void DLCManager::downloadMissingDLC() {
    if (isRunning_) return;
    isRunning_ = true;
    // Takes all wanted files, not only the missing, so that total_ covers the whole content and
    // progress starts at the share already there.
    waiting_ = wanted_;
    total_ = waiting_.size();
    pause_.reset();
    fetchNext();
}

void DLCManager::fetchNext() {
    // What is there counts as progress, so that a run goes on where the last one stood.
    while (!waiting_.empty() && files_->hasFile(waiting_.back().localLocation)) waiting_.pop_back();
    // A damaged file may have been dropped since its turn.
    if (waiting_.empty()) waiting_ = listMissing();
    if (waiting_.empty()) return end(true);
    const DLCMapping file = waiting_.back();
    // Taken out before the request; hence the extra 1 that tellProgress subtracts.
    waiting_.pop_back();
    fetch(file);
}

void DLCManager::fetch(const DLCMapping& file) {
    call_ = network_->request(
        {.url = config_->getContentServe() + "asset_bundles/" + file.remoteLocation},
        life_.guard([this, file](const auto& reply) { onReply(file, reply); }),
        life_.guard([this](auto received, auto expected) { tellProgress(received, expected); }));
}

void DLCManager::tellProgress(std::int64_t received, std::int64_t expected) {
    // Without a known size the current file counts as not begun.
    const double part = expected > 0 ? double(received) / double(expected) : 0;
    // With 10 files in total, 6 waiting and half of the current one received, 10 - 6 - 1 + 0.5 =
    // 3.5, which is sent as 0.35.
    const double done = double(total_) - double(waiting_.size()) - 1 + part;
    send(PROGRESS, {std::clamp(done / double(total_), 0.0, 1.0)});
}

void DLCManager::onReply(const DLCMapping& file,
                         const platform::Result<platform::HttpReply>& reply) {
    // A reply with another status is treated like a failed connection, so an error page is never
    // saved as an asset.
    if (!reply || reply->status != OK) return retry(file);
    files_->save(file.localLocation, reply->body,
                 life_.guard([this](bool isSaved) { onSaved(isSaved); }));
}

/// Where one file has no room, the others have none either.
void DLCManager::onSaved(bool isSaved) {
    // The call that has just ended still stands.
    if (isSaved) return after(0, &DLCManager::fetchNext);
    end(false);
    onStorageError();
}

void DLCManager::retry(const DLCMapping& file) {
    // Goes to the end of the list, which is where fetchNext takes from, so the same file is tried
    // next.
    waiting_.push_back(file);
    // Pauses grow over the whole run: a file that succeeds in between doesn't reset them, only a
    // new run does.
    const double pause = pause_.next();
    if (pause > LONGEST_PAUSE) return end(false);
    after(pause, &DLCManager::fetchNext);
}

void DLCManager::end(bool result) {
    // Cleared before COMPLETE is sent, because isComplete is false during a run and a listener may
    // want to start the next one.
    isRunning_ = false;
    send(COMPLETE, {result});
    // Called after a failed run too. The list is emptied first, so a callback that asks for
    // another repair adds to a new list, not the one being walked.
    for (const auto& done : std::exchange(repairs_, {})) done();
}

bool DLCManager::reloadCorruptedFiles(const std::vector<std::string>& paths,
                                      std::function<void()> done) {
    bool wasDownloaded = false;
    for (const std::string& path : paths) {
        if (!files_->hasFile(path)) continue;
        files_->remove(path);
        wasDownloaded = true;
    }
    // With no file removed, done is dropped uncalled; the caller learns that from the false.
    if (!wasDownloaded) return false;
    // Stored before the run starts, since a run that finds nothing missing ends within the call
    // below.
    repairs_.push_back(std::move(done));
    // Returns at once if a run is going on; that run finds the removed files through listMissing
    // when its own list is empty.
    downloadMissingDLC();
    return true;
}

}  // namespace quill
