#include "framework/storage/LocalFileStorage.h"

#include <fmt/format.h>

#include "controller/bus/MenuEvent.h"
#include "framework/app/localConfig/Config.h"
#include "framework/storage/StorageFolders.h"
#include "platform/files/Files.h"

namespace client {

INJECTABLE(LocalFileStorage)
INJECTABLE(IFileStorage)

void LocalFileStorage::postConstruct() { queue_.writeTo(files()); }

platform::Files& LocalFileStorage::files() const {
    return config_->ios() ? folders_->cache : folders_->storage;
}

void LocalFileStorage::save(std::string_view fileName, platform::Bytes data) {
    const std::string name(fileName);
    queue_.add({name, std::move(data), [this, name](const platform::Done& result) {
                    if (!result) reportError("File write error!!", result.error(), name);
                }});
}

std::optional<platform::Bytes> LocalFileStorage::getFileData(std::string_view fileName) {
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
    queue_.drop(fileName);
    const auto removed = files().remove(fileName);
    if (!removed) reportError("File remove error!!", removed.error(), fileName);
}

void LocalFileStorage::reportError(std::string_view action, const platform::Error& error,
                                   std::string_view fileName) {
    send(LOG_ERROR, {fmt::format("{} {} {} {}", action, error.code, error.text, fileName)});
}

}  // namespace client
