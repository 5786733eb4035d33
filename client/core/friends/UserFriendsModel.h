#pragma once

#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "client/core/friends/Friend.h"
#include "wire/messages/Friends.h"

namespace quill {

/// The friends of the account, in the order in which they came.
class UserFriendsModel : public BusListener {
public:
    void postConstruct();

    /// Takes over who is in the server's list. Whoever stays keeps their record as it is.
    void loadFriendData(const std::vector<wire::ListedFriend>& list);
    void removeFriendById(std::string_view id);

    /// Whether the list of this account has come.
    bool ready() const { return ready_; }
    std::vector<FriendPtr> all() const { return friends_; }
    std::vector<std::string> ids() const;
    int getOnlineCount() const;
    FriendPtr get(std::string_view id) const;  // null for anybody else
    bool isFriend(std::string_view id) const { return get(id) != nullptr; }
    /// A friend who isn't here; of others nobody knows.
    bool isAway(std::string_view id) const;

private:
    void forget();

    std::vector<FriendPtr> friends_;
    bool ready_ = false;
};

}  // namespace quill
