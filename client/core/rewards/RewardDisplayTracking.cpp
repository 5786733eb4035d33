#include "client/core/rewards/RewardDisplayTracking.h"

#include "client/framework/storage/ILocalStorage.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(RewardDisplayTracking)

namespace {

constexpr const char* REPO = "rewardTrack";

}  // namespace

bool RewardDisplayTracking::isRewardSeen(const std::string& kind, const std::string& id) const {
    return storage_->has(REPO, kind + "|" + id);
}

void RewardDisplayTracking::rewardSeen(const std::string& kind, const std::string& id) {
    // The date is only for whoever looks at the file.
    storage_->setData(REPO, kind + "|" + id, double(clock_->wallTime()) / 1000);
}

}  // namespace quill
