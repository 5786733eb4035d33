#include "framework/storage/EncryptData.h"

#include "framework/app/localConfig/BuildSettings.h"
#include "framework/storage/StorageFolders.h"
#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "platform/data/Random.h"
#include "platform/files/Files.h"

namespace client {

INJECTABLE(EncryptData)

namespace {

constexpr const char* KEY_FILE = "storage.key";
constexpr std::size_t KEY_SIZE = 32;

}  // namespace

platform::Done EncryptData::prepareKey() {
    if (!key_.empty()) return platform::done();
    platform::Files& files = folders_->storage;
    std::string key = settings_->storageKey;
    if (key.empty()) key = files.read(KEY_FILE).valueOr("");
    if (settings_->storageKey.empty() && key.size() != KEY_SIZE) {
        key = platform::secretText(KEY_SIZE);
        if (auto kept = files.write(KEY_FILE, key); !kept) return kept;
    }
    key_ = key;
    return platform::done();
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

}  // namespace client
