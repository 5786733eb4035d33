/*
 * Keeps JSON values by repo and key, each in a file whose name is made from a prefix, the repo and
 * the key. setData puts the value into cache_ and leaves the writing to queue_, so that reads see
 * it at once. Reads try cache_ first and then the file, but don't add what they find there to
 * cache_. setPrefix has to come first, as getData and getAsString give nothing while the chosen
 * prefix is empty. Failures are told by LOG_ERROR and STORAGE_ERROR.
 */
#include "client/framework/storage/GeneralLocalStorage.h"

#include <fmt/format.h>

#include "base/Debug.h"
#include "base/LoggedError.h"
#include "base/ServerLoaded.h"
#include "client/framework/config/StorageFolders.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "platform/files/Files.h"

namespace quill {

INJECTABLE(GeneralLocalStorage)
INJECTABLE(ILocalStorage)
INJECTABLE(StorageFolders)

namespace {

// Systems allow 255 bytes for a name.
constexpr std::size_t LONGEST_NAME = 254;

}  // namespace

GeneralLocalStorage::GeneralLocalStorage() = default;
GeneralLocalStorage::~GeneralLocalStorage() = default;

void GeneralLocalStorage::postConstruct() { queue_.writeTo(folders_->storage); }

void GeneralLocalStorage::setPrefix(const std::string& prefix, const std::string& authPrefix) {
    prefix_ = prefix;
    authPrefix_ = authPrefix;
    // Sent last, since listeners may read at once and need both prefixes. cache_ can stay as it
    // is, because its names are built with the prefix under which they were stored.
    send(StorageEvent::STORAGE_READY);
}

std::string GeneralLocalStorage::fileName(std::string_view repo, std::string_view key,
                                          bool useAuthPrefix) const {
    std::string name = useAuthPrefix ? authPrefix_ : prefix_;
    name.append(repo).append(key);
    // Base64 makes four characters of three bytes, so a name of up to 189 bytes, which gives 252,
    // fits whole.
    return platform::toBase64(name).substr(0, LONGEST_NAME);
}

void GeneralLocalStorage::setData(std::string_view repo, std::string_view key, json::value data,
                                  bool useAuthPrefix, std::function<void(bool)> resultCallback) {
    const std::string name = fileName(repo, key, useAuthPrefix);
    // Has to be made before data is moved into cache_.
    std::string text = platform::writeJson(data);
    cache_.insert_or_assign(name, std::move(data));
    // When the write fails, the value stays in cache_; the events and the callback's false tell of
    // it.
    queue_.add({name, std::move(text), [this, name, resultCallback](const platform::Done& result) {
                    if (!result) reportWrite(name, result.error());
                    if (resultCallback) resultCallback(static_cast<bool>(result));
                }});
}

void GeneralLocalStorage::reportWrite(const std::string& name, const platform::Error& error) {
    // An error with code 0 isn't logged, but STORAGE_ERROR is sent all the same.
    if (error.code != 0) {
        debug_->trace(fmt::format("{} {} {}", error.code, name, error.text));
        reportError("File storage error", error);
    }
    send(STORAGE_ERROR);
}

void GeneralLocalStorage::reportError(std::string_view action, const platform::Error& error,
                                      const std::string& name) {
    // The action "File read error" with code 5, text "denied" and name "abc" gives "File read
    // error 5 denied abc".
    std::string message = fmt::format("{} {} {}", action, error.code, error.text);
    if (!name.empty()) message += " " + name;
    send(LOG_ERROR, {message});
}

json::value GeneralLocalStorage::getData(std::string_view repo, std::string_view key,
                                         bool useAuthPrefix) {
    if ((useAuthPrefix ? authPrefix_ : prefix_).empty()) return nullptr;
    const std::string name = fileName(repo, key, useAuthPrefix);
    if (const auto cached = cache_.find(name); cached != cache_.end()) return cached->second;
    json::value value = readFile(name);
    return isSomething(value) ? value : json::value();
}

std::string GeneralLocalStorage::getAsString(std::string_view repo, std::string_view key,
                                             bool useAuthPrefix) {
    if ((useAuthPrefix ? authPrefix_ : prefix_).empty()) return {};
    const std::string name = fileName(repo, key, useAuthPrefix);
    if (const auto cached = cache_.find(name); cached != cache_.end()) {
        return toPlainText(cached->second);
    }
    const json::value value = readFile(name);
    return value.is_string() ? toPlainText(value) : std::string();
}

json::value GeneralLocalStorage::readFile(const std::string& name) {
    platform::Files& files = folders_->storage;
    if (!files.exists(name)) return nullptr;
    const auto text = files.read(name);
    if (!text) {
        // A file that can't be read is left where it is; one that can be read but isn't JSON is
        // deleted below, so the next read finds none.
        reportError("File read error", text.error(), name);
        return nullptr;
    }
    auto value = platform::parseJson(*text);
    if (value) return std::move(*value);
    debug_->trace("Deleting corrupted file " + name);
    (void)files.remove(name);
    return nullptr;
}

bool GeneralLocalStorage::has(std::string_view repo, std::string_view key, bool useAuthPrefix) {
    const std::string name = fileName(repo, key, useAuthPrefix);
    // A value counts from the moment it is set, before its file is written.
    return cache_.contains(name) || folders_->storage.exists(name);
}

void GeneralLocalStorage::remove(std::string_view repo, std::string_view key, bool useAuthPrefix) {
    const std::string name = fileName(repo, key, useAuthPrefix);
    cache_.erase(name);
    // A write still waiting in the queue would bring the file back after its removal.
    queue_.drop(name);
    const auto removed = folders_->storage.remove(name);
    if (!removed) reportError("File remove error", removed.error());
}

json::value GeneralLocalStorage::getMigrationDataFromV2(std::string_view repo,
                                                        std::string_view key) {
    std::string name = prefix_;
    // Files of this older kind bear the plain prefix, repo and key as their name, without Base64.
    json::value value = readFile(name.append(repo).append(key));
    return isSomething(value) ? value : json::value();
}

bool GeneralLocalStorage::migrateDataToV3(std::string_view repo, std::string_view key) {
    const json::value value = getMigrationDataFromV2(repo, key);
    // Nothing to copy counts as success.
    if (value.is_null()) return true;
    // Written directly and not through queue_, so the result is known on return. The old file
    // stays in place.
    const auto copied =
        folders_->storage.write(fileName(repo, key, false), platform::writeJson(value));
    if (!copied) reportError("migrate v3 error", copied.error());
    return static_cast<bool>(copied);
}

}  // namespace quill
