/*
 * Declares the enciphered store and the cipher it relies on. SafeLocalStorage deals with names,
 * files and logging, EncryptData with the key and the coding, and neither keeps a plain text in a
 * field.
 */
#pragma once

#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/Inject.h"
#include "client/framework/storage/ISafeLocalStorage.h"
#include "platform/data/Result.h"

namespace quill {

struct BuildSettings;
struct StorageFolders;

/// The cipher of the safe store.
class EncryptData {
public:
    platform::Result<std::string> encrypt(std::string_view text);
    platform::Result<std::string> decrypt(std::string_view enciphered);

private:
    // Called at the start of both encrypt() and decrypt(); after success key_ is filled.
    platform::Done prepareKey();
    platform::Done readKey();
    platform::Done makeKey();

    Inject<BuildSettings> settings_;
    Inject<StorageFolders> folders_;
    // Empty until first needed; once filled it stays the same for the life of the object.
    std::string key_;
};

/// The safe store: one enciphered file for each text, read anew every time.
class SafeLocalStorage : public BusListener, public ISafeLocalStorage {
public:
    void setPrefix(const std::string& prefix, const std::string& authPrefix) override;
    bool isReady() const override { return !prefix_.empty(); }
    bool save(std::string_view key, std::string_view text) override;
    std::optional<std::string> get(std::string_view key) override;
    void clear(std::string_view key) override;

private:
    // No separator is added, so a prefix has to bring its own.
    std::string fileName(std::string_view key) const { return prefix_ + std::string(key); }
    platform::Result<std::string> read(const std::string& name);

    Inject<StorageFolders> folders_;
    Inject<EncryptData> cipher_;
    std::string prefix_;
};

}  // namespace quill
