#pragma once

#include <map>

#include "client/core/chat/UserMessage.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class MarkChatAsRead;
class MessageDisplay;
class SendChatMessage;
class User;
class UserChatModel;
class UserFriendsModel;

/// What the player and a friend have written to each other, and a place to write on. It is opened
/// with the friend's "id" and "name".
class MessagesPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void onFriends();
    void addField(Group& page);
    void submit();
    void updateButton();

    void refresh();
    /// Shows the latest messages, the oldest of them first; true when the player wrote the last.
    bool showLines(const std::vector<UserMessagePtr>& messages);
    std::shared_ptr<MessageDisplay> makeLine(const UserMessagePtr& message);
    void markAsRead(const std::vector<UserMessagePtr>& messages);

    Inject<MarkChatAsRead> reading_;
    Inject<SendChatMessage> sending_;
    Inject<User> user_;
    Inject<UserChatModel> chats_;
    Inject<UserFriendsModel> friends_;
    std::string friend_;  // their id
    std::shared_ptr<Scroller> list_;
    std::shared_ptr<Group> nothing_;  // stands there until something is written
    std::shared_ptr<Group> column_;
    std::map<std::string, std::shared_ptr<MessageDisplay>> lines_;  // by sender and guid
    std::shared_ptr<TextField> field_;
    std::shared_ptr<BitmapTextButton> sendButton_;
};

}  // namespace quill
