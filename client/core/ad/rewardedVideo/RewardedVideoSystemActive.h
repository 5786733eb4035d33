#pragma once

#include "framework/injector/Inject.h"

namespace client {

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

}  // namespace client
