/*
 * Holds one shared record for each friend and keeps the set in step with the server's lists. Each
 * change of the set ends with FriendsEvent::UPDATED, sent last so that listeners find the new
 * state.
 */
#include "client/core/friends/UserFriendsModel.h"

#include <algorithm>

#include "client/core/friends/FriendsEvent.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(UserFriendsModel)

void UserFriendsModel::postConstruct() { listen(UserEvent::CHANGED, &UserFriendsModel::forget); }

void UserFriendsModel::loadFriendData(const std::vector<wire::ListedFriend>& list) {
    // With A and B known and a list of B and C, A goes, B keeps the very record that others may be
    // holding, and C is added at the end.
    std::erase_if(friends_, [&](const FriendPtr& known) {
        return std::ranges::count(list, known->id, &wire::ListedFriend::_id) == 0;
    });
    for (const auto& [id, name, online, rank, points] : list) {
        // This also catches an id that stands twice in the list, since the first one has been
        // added by then.
        if (isFriend(id)) continue;
        friends_.push_back(std::make_shared<Friend>(Friend{id, name, rank, points, online}));
    }
    ready_ = true;
    send(FriendsEvent::UPDATED);
}

void UserFriendsModel::removeFriendById(std::string_view id) {
    std::erase_if(friends_, [id](const FriendPtr& each) { return each->id == id; });
    send(FriendsEvent::UPDATED);
}

std::vector<std::string> UserFriendsModel::ids() const {
    std::vector<std::string> ids;
    for (const FriendPtr& each : friends_) ids.push_back(each->id);
    return ids;
}

int UserFriendsModel::getOnlineCount() const {
    return int(std::ranges::count_if(friends_, [](const FriendPtr& each) { return each->online; }));
}

FriendPtr UserFriendsModel::get(std::string_view id) const {
    // The projection names its return type to hand out a reference; a plain lambda would copy
    // every id it compares.
    const auto found = std::ranges::find(
        friends_, id, [](const auto& each) -> const std::string& { return each->id; });
    return found == friends_.end() ? nullptr : *found;
}

bool UserFriendsModel::isAway(std::string_view id) const {
    const FriendPtr friendOfMine = get(id);
    // For somebody who isn't a friend get() gives null, so the answer is false, which doesn't mean
    // that they are online.
    return friendOfMine && !friendOfMine->online;
}

void UserFriendsModel::forget() {
    // This lets go of the records only here; whoever still holds a FriendPtr keeps a valid one.
    friends_.clear();
    ready_ = false;
    send(FriendsEvent::UPDATED);
}

}  // namespace quill
