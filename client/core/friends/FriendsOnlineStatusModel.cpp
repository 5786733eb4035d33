/*
 * Notes for each friend when their status was last heard, and asks the server only about those
 * whose news has grown old. ask() makes no use of what its request returns: statuses are written
 * in onStatus(), which hears every message on their route, asked for or not. It writes into the
 * records that the friends model shares, then announces the update.
 */
#include "client/core/friends/FriendsOnlineStatusModel.h"

#include "base/Received.h"
#include "client/core/friends/FriendDataLoader.h"
#include "client/core/friends/FriendsEvent.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Friends.h"

namespace quill {

INJECTABLE(FriendsOnlineStatusModel)

namespace {

constexpr double FRESH = 300;  // seconds

}  // namespace

void FriendsOnlineStatusModel::postConstruct() {
    listen(UserEvent::CHANGED, &FriendsOnlineStatusModel::forget);
    meta_->addListener(wire::OnlineStatus::ROUTE, life_, this, &FriendsOnlineStatusModel::onStatus);
}

bool FriendsOnlineStatusModel::isFresh(const std::string& id) const {
    const auto heard = heardAt_.find(id);
    // Somebody never heard of counts as not fresh. A status heard at second 100 holds until just
    // before second 400.
    return heard != heardAt_.end() && clock_->seconds() - heard->second < FRESH;
}

void FriendsOnlineStatusModel::refresh() {
    loader_->load([this](bool success) {
        if (success) updateAll(friends_->ids());
    });
}

void FriendsOnlineStatusModel::updateAll(const std::vector<std::string>& ids) {
    std::vector<std::string> unknown = ids;
    std::erase_if(unknown, [this](const std::string& id) { return isFresh(id); });
    if (!unknown.empty()) run(ask(std::move(unknown)));
}

Chain<> FriendsOnlineStatusModel::ask(std::vector<std::string> ids) {
    co_await meta_->ask(wire::RequestOnlineStatus{std::move(ids)}, {}, {.background = true});
}

void FriendsOnlineStatusModel::onStatus(const platform::Message& message) {
    const Received status(message);
    for (const FriendPtr& each : friends_->all()) {
        // A message may name only some of the friends; the others keep both their status and their
        // time.
        if (!status.has(each->id)) continue;
        each->online = status.text(each->id) == "1";
        heardAt_[each->id] = clock_->seconds();
    }
    send(FriendsEvent::UPDATED);
}

}  // namespace quill
