#include "core/ad/rewardedVideo/RewardedVideoSystemActive.h"

#include "core/ad/rewardedVideo/IRewardedVideo.h"
#include "core/remote/ServerConfigData.h"

namespace client {

INJECTABLE(RewardedVideoSystemActive)

bool RewardedVideoSystemActive::isActive() const {
    return serverConfig_->rewardedVideo && video_->isSystemAvailable();
}

}  // namespace client
