#pragma once

#include <functional>
#include <string>

namespace quill {

/// One network of video advertisements. Whatever it throws keeps it from being used, not the client
/// from going on.
class IRewardedVideoNetwork {
public:
    virtual ~IRewardedVideoNetwork() = default;

    virtual void init() = 0;
    virtual void start() = 0;
    /// As the server's list of networks spells it.
    virtual std::string getName() const = 0;
    /// False when no video started.
    virtual bool requestVideo() = 0;
    virtual bool isAdAvailable() = 0;
    virtual std::string getUserIdForAds() const = 0;

    /// Called when a video was watched to its end.
    std::function<void()> onVideoComplete;
    std::function<void()> adAvailabilityChangedCallback;
};

}  // namespace quill
