#include "client/core/chat/ChatLine.h"
#include "client/core/chat/UserChatModel.h"
#include "client/core/friends/AddFriendByName.h"
#include "client/core/friends/RemoveFriend.h"
#include "client/core/friends/UserFriendsModel.h"
#include "labs/life/Habits.h"
#include "labs/life/Villager.h"

namespace lab {

using namespace quill;

namespace {

/// The others hear of it when they look up from what they do.
bool findFriend(Villager& player) {
    player.get<AddFriendByName>().execute(player.anyName(), {});
    return true;
}

bool write(Villager& player) {
    const auto friends = player.get<UserFriendsModel>().ids();
    if (friends.empty()) return false;
    player.get<SendChatMessage>().execute("Honk.", player.any(friends));
    return true;
}

bool read(Villager& player) {
    const auto friends = player.get<UserFriendsModel>().ids();
    if (friends.empty()) return false;
    std::vector<std::string> seen;
    for (const auto& message :
         player.get<UserChatModel>().getMessagesWithFriend(player.any(friends))) {
        seen.push_back(message->guid);
    }
    player.get<MarkChatAsRead>().execute(seen);
    return true;
}

bool leaveFriend(Villager& player) {
    const auto friends = player.get<UserFriendsModel>().ids();
    if (friends.size() < 3) return false;
    player.get<RemoveFriend>().execute(player.any(friends));
    return true;
}

}  // namespace

std::span<const Habit> socialHabits() {
    static constexpr Habit HABITS[] = {
        {"looks for a friend", findFriend},
        {"writes to a friend", write},
        {"reads", read},
        {"leaves a friend", leaveFriend},
    };
    return HABITS;
}

}  // namespace lab
