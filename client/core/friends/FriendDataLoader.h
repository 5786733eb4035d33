#pragma once

#include <functional>

#include "base/BusListener.h"
#include "wire/messages/Friends.h"

namespace quill {

class FriendRequestsDisplay;
class SocketMetaGameRequestManager;
class SocketService;
class UserFriendsModel;

/// Loads the friends of the account, and takes every later list that the server sends.
class FriendDataLoader : public BusListener {
public:
    void postConstruct();
    /// Hears once whether the friends are there.
    void load(std::function<void(bool success)> callback);

private:
    void refresh();
    void onFriends(const wire::FriendList& news);

    Inject<FriendRequestsDisplay> requests_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<SocketService> socket_;
    Inject<UserFriendsModel> friends_;
};

}  // namespace quill
