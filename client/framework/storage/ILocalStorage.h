#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"

namespace quill {

namespace StorageEvent {
/// Told whenever a store has got its prefix; who needs several stores asks each whether it is
/// ready.
inline constexpr platform::Event<> STORAGE_READY{"StorageEvent.STORAGE_READY"};
}  // namespace StorageEvent

/// Every small thing that the client keeps on the device: JSON values by repository and key.
class ILocalStorage {
public:
    virtual ~ILocalStorage() = default;

    virtual void setPrefix(const std::string& prefix, const std::string& authPrefix) = 0;
    virtual bool isReady() const = 0;

    /// The value is there at once and on disk a little later; then the callback hears whether it
    /// is.
    virtual void setData(std::string_view repo, std::string_view key, json::value data,
                         bool useAuthPrefix = false,
                         std::function<void(bool)> resultCallback = {}) = 0;
    /// Null when there is none; after a restart also for a stored false, 0 and "", which has()
    /// tells apart.
    virtual json::value getData(std::string_view repo, std::string_view key,
                                bool useAuthPrefix = false) = 0;
    /// As getData(), as text; empty for null.
    virtual std::string getAsString(std::string_view repo, std::string_view key,
                                    bool useAuthPrefix = false) = 0;
    virtual bool has(std::string_view repo, std::string_view key, bool useAuthPrefix = false) = 0;
    virtual void remove(std::string_view repo, std::string_view key,
                        bool useAuthPrefix = false) = 0;

    /// The value as the release before kept it, null as above.
    virtual json::value getMigrationDataFromV2(std::string_view repo, std::string_view key) = 0;
    /// Copies that value, if any, to its present place; false when it could not be written.
    virtual bool migrateDataToV3(std::string_view repo, std::string_view key) = 0;
};

}  // namespace quill
