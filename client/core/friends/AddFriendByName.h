#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"

namespace quill {

class AskAndWait;
class DialogPopupController;
class ManageAccount;
class StateController;
class User;
class UserFriendsModel;

/// Asks somebody, by their name, to become a friend, and tells the player what came of it.
class AddFriendByName : public BusDispatcher {
public:
    /// Hears whether the request has reached the other player, if one was sent at all.
    using Callback = std::function<void(bool success)>;
    void execute(const std::string& name, Callback callback);

private:
    bool isFriend(const std::string& name) const;
    /// Empty when there is no reason.
    std::string reasonAgainst(const std::string& name) const;
    void askForOwnName(std::function<void()> then);
    /// What has become of the request; without an error it is on its way.
    void tell(const std::string& name, std::string_view error);

    Inject<AskAndWait> asking_;
    Inject<DialogPopupController> dialogs_;
    Inject<ManageAccount> account_;
    Inject<StateController> states_;
    Inject<User> user_;
    Inject<UserFriendsModel> friends_;
    std::set<std::string> asked_;  // names whose answer hasn't come yet
};

}  // namespace quill
