#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class Clock;
}

namespace quill {

class ILocalStorage;

/// Remembers for a week which replays were watched on this device.
class ReplayWatchedModel {
public:
    void watched(const std::string& matchId);
    bool isWatched(std::string_view matchId) const;

private:
    json::object marks() const;

    Inject<ILocalStorage> storage_;
    Inject<platform::Clock> clock_;
};

}  // namespace quill
