#pragma once

#include <functional>
#include <memory>

namespace quill {

class IRewardedVideoNetwork;

/// Videos that the player watches for a reward.
class IRewardedVideo {
public:
    virtual ~IRewardedVideo() = default;

    /// Starts the networks in use, once a run.
    virtual void start() = 0;
    /// The network is made as soon as the stores are ready.
    using MakeNetwork = std::function<std::shared_ptr<IRewardedVideoNetwork>()>;
    virtual void addNetwork(MakeNetwork make) = 0;
    /// Plays a video; false when there is none.
    virtual bool requestVideo() = 0;
    virtual bool isAdAvailable() = 0;
    /// Whether any network is in use.
    virtual bool isSystemAvailable() const = 0;
    /// Whether a watched video is just being redeemed.
    virtual bool isWaitingForServerUpdate() const = 0;
};

}  // namespace quill
