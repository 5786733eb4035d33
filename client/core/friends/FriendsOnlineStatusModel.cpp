#include "client/core/friends/FriendsOnlineStatusModel.h"

#include "base/Received.h"
#include "client/core/friends/FriendsEvent.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(FriendsOnlineStatusModel)

namespace {

constexpr const char* ROUTE = "requestOnlineStatus";
constexpr double FRESH = 300;  // seconds

}  // namespace

void FriendsOnlineStatusModel::postConstruct() {
    listen(UserEvent::CHANGED, &FriendsOnlineStatusModel::forget);
    meta_->addListener("onlineStatus", life_, this, &FriendsOnlineStatusModel::onStatus);
}

bool FriendsOnlineStatusModel::isFresh(const std::string& id) const {
    const auto heard = heardAt_.find(id);
    return heard != heardAt_.end() && clock_->seconds() - heard->second < FRESH;
}

void FriendsOnlineStatusModel::updateAll(const std::vector<std::string>& ids) {
    json::array unknown;
    for (const std::string& id : ids) {
        if (!isFresh(id)) unknown.emplace_back(id);
    }
    if (unknown.empty()) return;
    meta_->request(ROUTE, std::make_shared<json::object>(json::object{{"list", unknown}}), {},
                   {.background = true});
}

void FriendsOnlineStatusModel::onStatus(const platform::Message& message) {
    const Received status(message);
    for (const FriendPtr& each : friends_->all()) {
        if (!status.has(each->id)) continue;
        each->online = status.text(each->id) == "1";
        heardAt_[each->id] = clock_->seconds();
    }
    send(FriendsEvent::UPDATED);
    meta_->onSuccess(ROUTE);
}

}  // namespace quill
