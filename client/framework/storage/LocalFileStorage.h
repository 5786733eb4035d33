/*
 * Declares the store that other code reaches as IFileStorage, with its folder chosen by Config and
 * its writes spread over time by a WriteQueue.
 */
#pragma once

#include "base/BusListener.h"
#include "client/framework/storage/IFileStorage.h"
#include "client/framework/storage/WriteQueue.h"

namespace quill {

class Config;
struct StorageFolders;

/// The file store.
class LocalFileStorage : public BusListener, public IFileStorage {
public:
    void postConstruct();

    void save(std::string_view fileName, platform::Bytes data,
              std::function<void(bool)> resultCallback = {}) override;
    std::optional<platform::Bytes> getFileData(std::string_view fileName) override;
    bool hasFile(std::string_view fileName) override;
    void remove(std::string_view fileName) override;

private:
    platform::Files& files() const;
    void reportError(std::string_view action, const platform::Error& error,
                     std::string_view fileName);

    Inject<StorageFolders> folders_;
    Inject<Config> config_;
    // Stays below folders_, so that it is destroyed earlier and its last writes still find the
    // folder.
    WriteQueue queue_;
};

}  // namespace quill
