/*
 * Saves short texts as enciphered Base64 files and reads them back. SafeLocalStorage makes the
 * file name from its prefix and the key, and passes the text through EncryptData, which gets its
 * cipher key at the first use and then remembers it. Errors travel up as Result or Done and become
 * a LOG_ERROR in save(), get() and clear(). get() finds nothing until setPrefix() has brought a
 * prefix.
 */
#include "client/framework/storage/SafeLocalStorage.h"

#include <fmt/format.h>

#include <cerrno>

#include "base/LoggedError.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/config/StorageFolders.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "platform/data/Random.h"
#include "platform/files/Files.h"

namespace quill {

INJECTABLE(EncryptData)
INJECTABLE(ISafeLocalStorage)
INJECTABLE(SafeLocalStorage)

namespace {

constexpr const char* KEY_FILE = "storage.key";
// Both the length asked for in makeKey() and the only one that readKey() takes from the file.
constexpr std::size_t KEY_SIZE = 32;

}  // namespace

// The order decides which key is used: the remembered one, then that of the build settings, then
// the key file, and a new one last. Changing it would make texts enciphered under the former
// choice unreadable.
platform::Done EncryptData::prepareKey() {
    if (key_.empty()) key_ = settings_->storageKey;
    return key_.empty() ? readKey() : platform::done();
}

platform::Done EncryptData::readKey() {
    platform::Files& files = folders_->storage;
    if (files.exists(KEY_FILE)) {
        const auto kept = files.read(KEY_FILE);
        // A new key in its place would leave what this one has enciphered unreadable for good.
        if (!kept) return kept.error();
        // A file of another length, say 31 bytes, leaves key_ empty, and makeKey() then writes a
        // new one over it.
        if (kept->size() == KEY_SIZE) key_ = *kept;
    }
    return key_.empty() ? makeKey() : platform::done();
}

platform::Done EncryptData::makeKey() {
    const std::string key = platform::secretText(KEY_SIZE);
    const auto kept = folders_->storage.write(KEY_FILE, key);
    // Taken into use only once it is on disk; otherwise texts would be enciphered with a key that
    // is gone after a restart.
    if (kept) key_ = key;
    return kept;
}

platform::Result<std::string> EncryptData::encrypt(std::string_view text) {
    if (const auto ready = prepareKey(); !ready) return ready.error();
    const auto enciphered = platform::encipherCtr(key_, text);
    if (!enciphered) return enciphered.error();
    return platform::toBase64(*enciphered);
}

platform::Result<std::string> EncryptData::decrypt(std::string_view enciphered) {
    if (const auto ready = prepareKey(); !ready) return ready.error();
    const auto bytes = platform::fromBase64(enciphered);
    if (!bytes) return bytes.error();
    return platform::decipherCtr(key_, *bytes);
}

void SafeLocalStorage::setPrefix(const std::string& prefix, const std::string& authPrefix) {
    // One prefix replaces the other, they aren't joined: with "a_" and "a_7_" the key "x" lies in
    // "a_7_x". It is set before the event goes out, so listeners that ask isReady() get the new
    // answer.
    prefix_ = authPrefix.empty() ? prefix : authPrefix;
    send(StorageEvent::STORAGE_READY);
}

bool SafeLocalStorage::save(std::string_view key, std::string_view text) {
    // An empty text is written as an empty file and needs no key.
    const auto content = text.empty() ? platform::Result<std::string>("") : cipher_->encrypt(text);
    const auto written = content ? folders_->storage.write(fileName(key), *content)
                                 : platform::Done(content.error());
    if (written) return true;
    const auto& error = written.error();
    send(LOG_ERROR, {fmt::format("Safe writeh error{} {}", error.code, error.text)});
    return false;
}

std::optional<std::string> SafeLocalStorage::get(std::string_view key) {
    // A text that was never saved is no error and isn't logged, unlike one that can't be read or
    // deciphered.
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
    // A file in use is passed over without a log entry.
    if (removed || removed.error().code == EBUSY) return;
    const auto& error = removed.error();
    send(LOG_ERROR,
         {fmt::format("Safe clear error {} {} {}", error.code, error.text, fileName(key))});
}

}  // namespace quill
