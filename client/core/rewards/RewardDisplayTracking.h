#pragma once

#include <string>

#include "base/Inject.h"

namespace platform {
class Clock;
}

namespace quill {

class ILocalStorage;

/// Remembers which gifts were shown on this device, so that none is shown twice.
class RewardDisplayTracking {
public:
    bool isRewardSeen(const std::string& kind, const std::string& id) const;
    void rewardSeen(const std::string& kind, const std::string& id);

private:
    Inject<ILocalStorage> storage_;
    Inject<platform::Clock> clock_;
};

}  // namespace quill
