#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/controller/BusDispatcher.h"

namespace quill {

class AnalyticsController;
class Debug;
class ILocalStorage;
class ISafeLocalStorage;
class ServerConfigData;
class SocketMetaGameRequestManager;
class SoundSystem;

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

/// Has the server reward each video that was watched, one after the other.
class RedeemRewardedVideo : public BusDispatcher {
public:
    void send(const std::string& clientId, const std::string& networkName);
    bool inProgress() const { return inProgress_; }

private:
    void request();
    Chain<> redeem();

    Inject<AnalyticsController> analytics_;
    Inject<SocketMetaGameRequestManager> requests_;
    bool inProgress_ = false;
    std::int32_t pending_ = 0;
    std::string clientId_;
};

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
