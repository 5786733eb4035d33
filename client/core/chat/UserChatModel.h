#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "client/core/chat/UserMessage.h"

namespace quill {

class User;
class UserFriendsModel;

/// Something in a chat has changed.
inline constexpr Event<> MESSAGES_UPDATED{"messagesUpdated"};

/// What the account and other players have written to each other, the oldest first.
class UserChatModel : public BusListener {
public:
    void postConstruct();

    /// Takes a message that somebody has sent; false when it is no news.
    bool loadNew(const wire::ChatMessage& message);
    /// Replaces everything by what the server knows.
    void loadAll(const wire::AllChats& all);

    /// Shows a message of the player's own before the server knows it.
    void addPendingSendMessage(const UserMessagePtr& message);
    void releasePendingMessage(std::string_view guid, std::string_view target);

    const std::vector<UserMessagePtr>& getMessagesWithFriend(const std::string& id) {
        return chats_[id];
    }
    void markAsRead(const std::vector<std::string>& guids);
    /// What friends have written; what others have doesn't count.
    int getUnreadCount() const;
    int getUnreadMessageCountForFriend(std::string_view id) const;

private:
    using Chat = std::vector<UserMessagePtr>;

    int countUnread(const Chat& chat) const;
    void forget();

    Inject<User> user_;
    Inject<UserFriendsModel> friends_;
    std::map<std::string, Chat, std::less<>> chats_;  // by the other player's id
};

}  // namespace quill
