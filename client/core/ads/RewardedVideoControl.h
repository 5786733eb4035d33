#pragma once

#include <memory>
#include <vector>

#include "base/BusListener.h"
#include "client/core/ads/IRewardedVideo.h"

namespace quill {

class Debug;
class ILocalStorage;
class ISafeLocalStorage;
class RedeemRewardedVideo;
class ServerConfigData;
class SoundSystem;

/// Plays videos from the networks that the server names, in its order. Ours names none.
class RewardedVideoControl : public BusListener, public IRewardedVideo {
public:
    static constexpr Event<> AVAILABILITY_CHANGED{"adAvailabilityChanged"};

    void postConstruct();

    void start() override;
    void addNetwork(MakeNetwork make) override;
    bool requestVideo() override;
    bool isAdAvailable() override;
    bool isSystemAvailable() const override { return !services_.empty(); }
    bool isWaitingForServerUpdate() const override;

private:
    using Network = std::shared_ptr<IRewardedVideoNetwork>;

    void startNetworks();
    void startNetwork(const MakeNetwork& make);
    void sortServices();
    void onVideoComplete(const IRewardedVideoNetwork& network);

    Inject<Debug> debug_;
    Inject<ILocalStorage> storage_;
    Inject<ISafeLocalStorage> safeStorage_;
    Inject<RedeemRewardedVideo> redeem_;
    Inject<ServerConfigData> serverConfig_;
    Inject<SoundSystem> sound_;
    bool started_ = false;
    std::vector<MakeNetwork> pending_;
    std::vector<Network> networks_;
    std::vector<Network> services_;  // those in use
};

}  // namespace quill
