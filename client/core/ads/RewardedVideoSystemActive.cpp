#include "client/core/ads/RewardedVideoSystemActive.h"

#include "client/core/ads/IRewardedVideo.h"
#include "client/core/servers/ServerConfigData.h"

namespace quill {

INJECTABLE(RewardedVideoSystemActive)

bool RewardedVideoSystemActive::isActive() const {
    return serverConfig_->rewardedVideo && video_->isSystemAvailable();
}

}  // namespace quill
