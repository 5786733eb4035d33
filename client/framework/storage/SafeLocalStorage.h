#pragma once

#include <string>

#include "base/BusListener.h"
#include "client/framework/storage/ISafeLocalStorage.h"
#include "platform/data/Result.h"

namespace quill {

class EncryptData;
struct StorageFolders;

/// The safe store: one enciphered file for each text, read anew every time.
class SafeLocalStorage : public BusListener, public ISafeLocalStorage {
public:
    void setPrefix(const std::string& prefix, const std::string& authPrefix) override;
    bool isReady() const override { return !prefix_.empty(); }
    bool save(std::string_view key, std::string_view text) override;
    std::optional<std::string> get(std::string_view key) override;
    void clear(std::string_view key) override;

private:
    std::string fileName(std::string_view key) const { return prefix_ + std::string(key); }
    platform::Result<std::string> read(const std::string& name);

    Inject<StorageFolders> folders_;
    Inject<EncryptData> cipher_;
    std::string prefix_;
};

}  // namespace quill
