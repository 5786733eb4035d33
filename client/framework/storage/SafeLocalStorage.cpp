#include "client/framework/storage/SafeLocalStorage.h"

#include <fmt/format.h>

#include <cerrno>

#include "base/LoggedError.h"
#include "client/framework/storage/EncryptData.h"
#include "client/framework/storage/ILocalStorage.h"
#include "client/framework/storage/StorageFolders.h"
#include "platform/files/Files.h"

namespace quill {

INJECTABLE(SafeLocalStorage)
INJECTABLE(ISafeLocalStorage)

void SafeLocalStorage::setPrefix(const std::string& prefix, const std::string& authPrefix) {
    prefix_ = authPrefix.empty() ? prefix : authPrefix;
    send(StorageEvent::STORAGE_READY);
}

bool SafeLocalStorage::save(std::string_view key, std::string_view text) {
    const auto content = text.empty() ? platform::Result<std::string>("") : cipher_->encrypt(text);
    const auto written = content ? folders_->storage.write(fileName(key), *content)
                                 : platform::Done(content.error());
    if (written) return true;
    const auto& error = written.error();
    send(LOG_ERROR, {fmt::format("Safe writeh error{} {}", error.code, error.text)});
    return false;
}

std::optional<std::string> SafeLocalStorage::get(std::string_view key) {
    if (!isReady() || !folders_->storage.exists(fileName(key))) return std::nullopt;
    const auto text = read(fileName(key));
    if (text) return *text;
    const auto& error = text.error();
    send(LOG_ERROR, {fmt::format("Using prefix error {} {}", error.code, error.text)});
    return std::nullopt;
}

platform::Result<std::string> SafeLocalStorage::read(const std::string& name) {
    const auto content = folders_->storage.read(name);
    return content ? cipher_->decrypt(*content) : content;
}

void SafeLocalStorage::clear(std::string_view key) {
    const auto removed = folders_->storage.remove(fileName(key));
    if (removed || removed.error().code == EBUSY) return;
    const auto& error = removed.error();
    send(LOG_ERROR,
         {fmt::format("Safe clear error {} {} {}", error.code, error.text, fileName(key))});
}

}  // namespace quill
