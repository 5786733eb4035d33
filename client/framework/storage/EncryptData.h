/*
 * Turns text into Base64 of its enciphered form and back, with a key that the first call finds and
 * later calls reuse.
 */
#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"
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
    platform::Done prepareKey();
    platform::Done readKey();
    platform::Done makeKey();

    Inject<BuildSettings> settings_;
    Inject<StorageFolders> folders_;
    // Empty until prepareKey has succeeded.
    std::string key_;
};

}  // namespace quill
