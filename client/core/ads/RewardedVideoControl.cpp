#include "client/core/ads/RewardedVideoControl.h"

#include <algorithm>

#include "base/Debug.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/framework/storage/ILocalStorage.h"
#include "client/framework/storage/ISafeLocalStorage.h"
#include "wire/messages/Rewards.h"

namespace quill {

INJECTABLE(RedeemRewardedVideo)
INJECTABLE(IRewardedVideo)
INJECTABLE(RewardedVideoControl)

namespace {
constexpr double RETRY = 5;  // seconds
}

void RedeemRewardedVideo::send(const std::string& clientId, const std::string& networkName) {
    if (!inProgress_) clientId_ = clientId;
    analytics_->track("Ad_Watch_Complete", {{"network", networkName}});
    request();
}

void RedeemRewardedVideo::request() {
    if (inProgress_) {
        ++pending_;
        return;
    }
    inProgress_ = true;
    run(redeem());
}

Chain<> RedeemRewardedVideo::redeem() {
    const auto answer = co_await requests_->ask(wire::RedeemVideo{clientId_}, withoutError);
    if (!answer) after(RETRY, &RedeemRewardedVideo::request);
    inProgress_ = false;
    if (pending_ == 0) co_return;
    --pending_;
    request();
}

void RewardedVideoControl::postConstruct() {
    listen(StorageEvent::STORAGE_READY, &RewardedVideoControl::startNetworks);
    listen(SERVER_CONFIG_UPDATED, &RewardedVideoControl::sortServices);
}

void RewardedVideoControl::addNetwork(MakeNetwork make) {
    pending_.push_back(std::move(make));
    startNetworks();
}

void RewardedVideoControl::startNetworks() {
    if (!storage_->isReady() || !safeStorage_->isReady()) return;
    for (const MakeNetwork& make : std::exchange(pending_, {})) startNetwork(make);
    sortServices();
}

void RewardedVideoControl::startNetwork(const MakeNetwork& make) try {
    const Network network = make();
    network->init();
    network->onVideoComplete =
        life_.guard([this, network = network.get()] { onVideoComplete(*network); });
    network->adAvailabilityChangedCallback = life_.guard([this] { send(AVAILABILITY_CHANGED); });
    networks_.push_back(network);
} catch (const std::exception& error) {
    debug_->trace(std::string("Service error ") + error.what());
}

void RewardedVideoControl::sortServices() {
    services_.clear();
    for (const std::string& name : serverConfig_->adNetworkPriority) {
        const auto found = std::ranges::find_if(
            networks_, [&](const auto& network) { return network->getName() == name; });
        if (found != networks_.end()) services_.push_back(*found);
    }
}

void RewardedVideoControl::start() try {
    if (std::exchange(started_, true)) return;
    for (const auto& network : services_) network->start();
} catch (const std::exception& error) {
    debug_->trace(std::string("Error ") + error.what());
}

bool RewardedVideoControl::requestVideo() try {
    for (const auto& network : services_) {
        debug_->trace("Check service " + network->getName());
        if (!network->isAdAvailable() || !network->requestVideo()) continue;
        sound_->setMusicTrackVolume(0);
        return true;
    }
    return false;
} catch (const std::exception& error) {
    debug_->trace(std::string("Error ") + error.what());
    return false;
}

bool RewardedVideoControl::isAdAvailable() try {
    return std::ranges::any_of(services_,
                               [](const auto& network) { return network->isAdAvailable(); });
} catch (const std::exception& error) {
    debug_->trace(std::string("Error ") + error.what());
    return false;
}

bool RewardedVideoControl::isWaitingForServerUpdate() const { return redeem_->inProgress(); }

void RewardedVideoControl::onVideoComplete(const IRewardedVideoNetwork& network) {
    sound_->setMusicTrackVolume(1);
    redeem_->send(network.getUserIdForAds(), network.getName());
}

}  // namespace quill
