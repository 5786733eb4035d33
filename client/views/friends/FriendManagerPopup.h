#pragma once

#include "client/core/friends/Friend.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class AddFriendByName;
class DrawFriend;
class FriendDataLoader;
class FriendsOnlineStatusModel;
class OtherUserRankModel;
class PlatformConstants;
class RemoveFriend;
class RequestFriendMatch;
class UserChatModel;
class UserChatSync;
class UserFriendsModel;

/// The player's friends, to write to or to fight, and a place to ask somebody to become one.
class FriendManagerPopup : public SpecialPopupView {
protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    void onFriends(bool areThere);
    void addSearch(Group& page);
    void addFriends(Group& page);
    void refresh();
    void askFor(const std::string& name);
    void openChat(const Friend& who);
    void askToRemove(const Friend& who);

    Inject<AddFriendByName> adding_;
    Inject<DrawFriend> rows_;
    Inject<FriendDataLoader> loader_;
    Inject<FriendsOnlineStatusModel> online_;
    Inject<OtherUserRankModel> ranks_;
    Inject<PlatformConstants> platform_;
    Inject<RemoveFriend> removing_;
    Inject<RequestFriendMatch> fight_;
    Inject<UserChatModel> chats_;
    Inject<UserChatSync> chatSync_;
    Inject<UserFriendsModel> friends_;
    Inject<WindowController> windows_;
    List<FriendPtr> list_;
    std::shared_ptr<Group> alone_;  // what is said to who has none
    std::shared_ptr<TextField> search_;
};

}  // namespace quill
