/*
 * Enciphers text for storage and writes the result as Base64; decrypt takes the two steps back in
 * reverse order. Both first call prepareKey, which finds the key once: from the build settings,
 * else from the key file, else newly made and written there. An error in finding it goes to the
 * caller and leaves key_ empty, so the next call tries again.
 */
#include "client/framework/storage/EncryptData.h"

#include "client/framework/config/BuildSettings.h"
#include "client/framework/storage/StorageFolders.h"
#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "platform/data/Random.h"
#include "platform/files/Files.h"

namespace quill {

INJECTABLE(EncryptData)

namespace {

constexpr const char* KEY_FILE = "storage.key";
constexpr std::size_t KEY_SIZE = 32;

}  // namespace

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
        if (kept->size() == KEY_SIZE) key_ = *kept;
    }
    return key_.empty() ? makeKey() : platform::done();
}

platform::Done EncryptData::makeKey() {
    const std::string key = platform::secretText(KEY_SIZE);
    const auto kept = folders_->storage.write(KEY_FILE, key);
    // The key is used only once it is written, as text enciphered with a lost key couldn't be read
    // in the next run.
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

}  // namespace quill
