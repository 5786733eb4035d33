#include "client/core/rewards/ShowRewardsFromServer.h"

#include "client/controller/CallbackAfterLoads.h"
#include "client/core/account/User.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "wire/messages/Rewards.h"

namespace quill {

INJECTABLE(ShowRewardsFromServer)

void ShowRewardsFromServer::postConstruct() {
    sockets_->addListener(wire::ShowReward::ROUTE, life_, this, &ShowRewardsFromServer::onReward);
    listen(RewardEvent::SHOWN, &ShowRewardsFromServer::onShown);
}

void ShowRewardsFromServer::onReward(const platform::Message& message) {
    const Received reward(message);
    const std::string key = reward.text("_key");
    if (handled_.contains(key)) return confirm(ServerName::META_GAME_SERVER, key);
    const bool isFromTitle = loads_->isOnTitle();
    loads_->executeBehindTitle([this, reward, key, isFromTitle, owner = user_->userId()] {
        // Whoever it belongs to hears of it again at their next login.
        if (owner != user_->userId()) return;
        // Those who wait there may be logged in twice, and are told each time.
        if (!isFromTitle || !handled_.contains(key)) handle(reward);
    });
}

void ShowRewardsFromServer::handle(const Received& reward) {
    handled_.insert(reward.text("_key"));
    const auto handler = handlers_.find(reward.text("type"));
    if (handler != handlers_.end()) handler->second(reward);
}

void ShowRewardsFromServer::onShown(const Received& reward) {
    // What came with an HTTP reply is confirmed elsewhere.
    if (!reward.has("__originServer") || !reward.has("_key")) return;
    confirm(reward.text("__originServer"), reward.text("_key"));
}

void ShowRewardsFromServer::confirm(const std::string& server, const std::string& key) {
    sockets_->send(server, wire::RewardReceived{key});
}

}  // namespace quill
