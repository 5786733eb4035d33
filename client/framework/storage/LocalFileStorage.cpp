/*
 * Keeps downloaded pictures, sounds and XML lists as files in one folder. save() checks the name
 * and hands the bytes to the WriteQueue; getFileData() and hasFile() ask that queue before the
 * disk, so a file counts as present from the moment it is saved. Failures are sent as LOG_ERROR
 * and also reach the caller's callback when saving. postConstruct() has to run before the first
 * save(), because the queue has no folder until then.
 */
#include "client/framework/storage/LocalFileStorage.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/LoggedError.h"
#include "client/framework/config/Config.h"
#include "client/framework/config/StorageFolders.h"
#include "platform/files/Files.h"

namespace quill {

INJECTABLE(LocalFileStorage)
INJECTABLE(IFileStorage)

namespace {

// The server's content names the files, and the player's account lies in the same folder.
bool isAsset(std::string_view fileName) {
    // The comparison heeds case: "a.png" passes, "a.PNG" does not.
    constexpr std::string_view KINDS[] = {".png", ".jpg", ".jpeg", ".gif", ".xml", ".mp3"};
    return std::any_of(std::begin(KINDS), std::end(KINDS),
                       [&](std::string_view kind) { return fileName.ends_with(kind); });
}

constexpr const char* NO_ASSET = "only pictures, sounds and their lists are kept";

}  // namespace

void LocalFileStorage::postConstruct() { queue_.writeTo(files()); }

// The queue keeps a pointer to what this returns, so reading and queued writing use the same
// folder.
platform::Files& LocalFileStorage::files() const {
    return config_->ios() ? folders_->cache : folders_->storage;
}

void LocalFileStorage::save(std::string_view fileName, platform::Bytes data,
                            std::function<void(bool)> resultCallback) {
    // A copy, since the write may come frames later, when the caller's view no longer holds.
    const std::string name(fileName);
    const auto tell = [this, name, resultCallback](const platform::Done& result) {
        if (!result) reportError("File write error!!", result.error(), name);
        if (resultCallback) resultCallback(bool(result));
    };
    // A refused name never enters the queue; the callback hears false before save() returns.
    if (!isAsset(fileName)) return tell(platform::Error{NO_ASSET});
    queue_.add({name, std::move(data), tell});
}

std::optional<platform::Bytes> LocalFileStorage::getFileData(std::string_view fileName) {
    // The waiting bytes are newer than those on disk, which may be missing altogether.
    if (const auto* waiting = queue_.find(fileName)) return *waiting;
    if (!files().exists(fileName)) return std::nullopt;
    auto data = files().read(fileName);
    if (data) return std::move(*data);
    reportError("File read error!!", data.error(), fileName);
    return std::nullopt;
}

bool LocalFileStorage::hasFile(std::string_view fileName) {
    return queue_.find(fileName) || files().exists(fileName);
}

void LocalFileStorage::remove(std::string_view fileName) {
    if (!isAsset(fileName)) return reportError("File remove error!!", {NO_ASSET}, fileName);
    // First the queue, then the disk: a write still waiting would bring the file back after its
    // removal.
    queue_.drop(fileName);
    const auto removed = files().remove(fileName);
    if (!removed) reportError("File remove error!!", removed.error(), fileName);
}

void LocalFileStorage::reportError(std::string_view action, const platform::Error& error,
                                   std::string_view fileName) {
    send(LOG_ERROR, {fmt::format("{} {} {} {}", action, error.code, error.text, fileName)});
}

}  // namespace quill
