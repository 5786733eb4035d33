#pragma once

#include "base/Inject.h"

namespace quill {

class IRewardedVideo;
class ServerConfigData;

/// Whether the player is offered videos at all.
class RewardedVideoSystemActive {
public:
    bool isActive() const;
    IRewardedVideo& rewardedVideo() const { return *video_; }

private:
    Inject<IRewardedVideo> video_;
    Inject<ServerConfigData> serverConfig_;
};

}  // namespace quill
