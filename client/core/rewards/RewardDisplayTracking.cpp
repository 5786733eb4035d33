#include "client/core/rewards/RewardDisplayTracking.h"

#include "base/ServerLoaded.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(RewardDisplayTracking)

namespace {
constexpr const char* REPO = "rewardTrack";
}

void RewardDisplayTracking::rewardSeen(const std::string& kind, const std::string& id) {
    storage_->setData(REPO, kind + "|" + id, static_cast<double>(clock_->wallTime()) / 1000);
}

bool RewardDisplayTracking::isRewardSeen(const std::string& kind, const std::string& id) const {
    return isSomething(storage_->getData(REPO, kind + "|" + id));
}

}  // namespace quill
