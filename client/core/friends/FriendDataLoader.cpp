/*
 * Asks the server for the account's friends and passes each list that arrives on, first to the
 * friends model, then to the display of friend requests. Until a first list has come, only load()
 * asks; from then on refresh() asks again whenever the server configuration is updated.
 */
#include "client/core/friends/FriendDataLoader.h"

#include "client/core/friends/FriendRequestsDisplay.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

INJECTABLE(FriendDataLoader)

void FriendDataLoader::postConstruct() {
    socket_->addListener(life_, this, &FriendDataLoader::onFriends);
    listen(SERVER_CONFIG_UPDATED, &FriendDataLoader::refresh);
}

// Somebody may have become a friend while the line was down.
void FriendDataLoader::refresh() {
    if (friends_->ready()) socket_->send(ServerName::META_GAME_SERVER, wire::GetFriends());
}

void FriendDataLoader::load(std::function<void(bool)> callback) {
    if (friends_->ready()) return callback(true);
    meta_->ask(metaQuestion(wire::GetFriends(), {}, {.isShared = true}), std::move(callback));
}

void FriendDataLoader::onFriends(const wire::FriendList& news) {
    // The model must know the friends first: showFriendRequests() looks there to drop requests
    // from people who are friends by now.
    friends_->loadFriendData(news.list);
    requests_->showFriendRequests(news.requests);
    if (friends_->all().empty()) return;
    socket_->send(ServerName::META_GAME_SERVER, wire::InformFriends{friends_->ids()});
}

}  // namespace quill
