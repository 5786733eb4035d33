/*
 * Holds the chats in memory, each under the other player's id: incoming messages go under their
 * sender, the player's own under their target. Whatever changes a chat ends with MESSAGES_UPDATED,
 * so that views can read the model again. Messages are shared pointers, which lets a message be
 * changed in place after it was added, as when its pending mark is taken away. A change of account
 * empties everything.
 */
#include "client/core/chat/UserChatModel.h"

#include <algorithm>

#include "client/core/account/User.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(UserChatModel)

void UserChatModel::postConstruct() { listen(UserEvent::CHANGED, &UserChatModel::forget); }

// The player's own messages are refused here, as they would land in a chat with themselves. The
// search for a repeat begins at the newest message, and a repeat sends no event.
bool UserChatModel::loadNew(const wire::ChatMessage& message) {
    const auto added = std::make_shared<UserMessage>(UserMessage{message});
    if (added->sender == user_->userId()) return false;
    Chat& chat = chats_[added->sender];
    const bool isKnown = std::any_of(chat.rbegin(), chat.rend(), [&](const UserMessagePtr& each) {
        return each->guid == added->guid && each->sender == added->sender;
    });
    if (isKnown) return false;
    chat.push_back(added);
    send(MESSAGES_UPDATED);
    return true;
}

// Pending messages are dropped with the rest, so the caller has to put the unconfirmed ones back,
// as UserChatReceiver does through showWaiting().
void UserChatModel::loadAll(const wire::AllChats& all) {
    chats_.clear();
    for (const auto& [id, messages] : all.chats) {
        Chat& chat = chats_[id];
        for (const wire::ChatMessage& message : messages) {
            chat.push_back(std::make_shared<UserMessage>(UserMessage{message}));
        }
    }
    send(MESSAGES_UPDATED);
}

void UserChatModel::addPendingSendMessage(const UserMessagePtr& message) {
    message->pending = true;
    chats_[message->target].push_back(message);
    send(MESSAGES_UPDATED);
}

void UserChatModel::releasePendingMessage(std::string_view guid, std::string_view target) {
    const auto chat = chats_.find(target);
    if (chat == chats_.end()) return;
    for (const UserMessagePtr& message : chat->second) {
        if (message->guid == guid) message->pending = false;
    }
    send(MESSAGES_UPDATED);
}

void UserChatModel::markAsRead(const std::vector<std::string>& guids) {
    bool isChanged = false;
    for (const auto& [id, chat] : chats_) {
        for (const UserMessagePtr& message : chat) {
            // Own messages count as read already and are passed over. If nothing is left to mark,
            // no event is sent.
            if (message->getMarkedAsRead(user_->userId()) ||
                !std::ranges::count(guids, message->guid)) {
                continue;
            }
            message->markedAsRead = true;
            isChanged = true;
        }
    }
    if (isChanged) send(MESSAGES_UPDATED);
}

// Of three messages, one the player's own and one marked as read, this counts one.
int UserChatModel::countUnread(const Chat& chat) const {
    const std::string self = user_->userId();
    return int(std::ranges::count_if(
        chat, [&](const UserMessagePtr& each) { return !each->getMarkedAsRead(self); }));
}

int UserChatModel::getUnreadCount() const {
    int count = 0;
    for (const auto& [id, chat] : chats_) {
        if (friends_->isFriend(id)) count += countUnread(chat);
    }
    return count;
}

// Doesn't ask whether the id is a friend's: with two unread messages from a friend and three from
// a stranger, getUnreadCount() gives 2, but this gives 3 for the stranger. It uses find() so that
// asking doesn't create an empty chat.
int UserChatModel::getUnreadMessageCountForFriend(std::string_view id) const {
    const auto chat = chats_.find(id);
    return chat == chats_.end() ? 0 : countUnread(chat->second);
}

void UserChatModel::forget() {
    chats_.clear();
    send(MESSAGES_UPDATED);
}

}  // namespace quill
