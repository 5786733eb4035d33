/*
 * Lets the client keep small JSON values on the device through ILocalStorage. Repository, key and
 * useAuthPrefix go into one file name by way of fileName(), so a value has to be asked for with
 * the same three. Writes pass through a WriteQueue, while cache_ holds values in memory.
 * setPrefix() comes before any use, as isReady() stays false until prefix_ has text.
 */
#pragma once

#include <map>
#include <string>

#include "base/BusListener.h"
#include "client/framework/storage/ILocalStorage.h"
#include "client/framework/storage/WriteQueue.h"

namespace quill {

class Debug;
struct StorageFolders;

/// The general store: one JSON file for each value, and a memory of what this run has written.
class GeneralLocalStorage : public BusListener, public ILocalStorage {
public:
    /// A value could not be written; it is lost when the client ends.
    static constexpr Event<> STORAGE_ERROR{"GeneralLocalStorage.STORAGE_ERROR"};

    GeneralLocalStorage();
    ~GeneralLocalStorage() override;
    void postConstruct();

    void setPrefix(const std::string& prefix, const std::string& authPrefix) override;
    // Looks at prefix_ alone: an empty authPrefix_ doesn't keep the store from being ready.
    bool isReady() const override { return !prefix_.empty(); }

    // The defaults for the last two arguments stand in ILocalStorage, so a caller that holds this
    // class itself has to pass both.
    void setData(std::string_view repo, std::string_view key, json::value data, bool useAuthPrefix,
                 std::function<void(bool)> resultCallback) override;
    json::value getData(std::string_view repo, std::string_view key, bool useAuthPrefix) override;
    std::string getAsString(std::string_view repo, std::string_view key,
                            bool useAuthPrefix) override;
    bool has(std::string_view repo, std::string_view key, bool useAuthPrefix) override;
    void remove(std::string_view repo, std::string_view key, bool useAuthPrefix) override;
    json::value getMigrationDataFromV2(std::string_view repo, std::string_view key) override;
    bool migrateDataToV3(std::string_view repo, std::string_view key) override;

private:
    std::string fileName(std::string_view repo, std::string_view key, bool useAuthPrefix) const;
    json::value readFile(const std::string& name);
    void reportWrite(const std::string& name, const platform::Error& error);
    void reportError(std::string_view action, const platform::Error& error,
                     const std::string& name = {});

    Inject<StorageFolders> folders_;
    Inject<Debug> debug_;
    std::string prefix_;
    std::string authPrefix_;
    // With std::less<> a string_view can be looked up without making a string of it first.
    std::map<std::string, json::value, std::less<>> cache_;
    // Stays the last field: it is destroyed first, and its destructor still writes to the folder.
    WriteQueue queue_;
};

}  // namespace quill
