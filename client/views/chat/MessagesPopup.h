#pragma once

#include <map>
#include <string>

#include "client/core/chat/UserMessage.h"
#include "client/ui/Group.h"
#include "client/views/popups/SpecialPopupView.h"

namespace platform {
class Clock;
}

namespace quill {

class MarkChatAsRead;
class SendChatMessage;
class User;
class UserChatModel;
class UserFriendsModel;

/// A line of a chat: who says what, and when.
class MessageDisplay : public Group {
public:
    MessageDisplay(const UserMessage& message, std::string author, bool isOwn)
        : message_(message), author_(std::move(author)), isOwn_(isOwn) {}
    void postConstruct();

    /// Grey as long as the server doesn't know the message.
    void updateFaded(bool isFaded);
    /// Of the words alone, which may take several lines.
    double textHeight() const { return words_->measure().height; }

private:
    std::string timeOfDay() const;

    Inject<platform::Clock> clock_;
    UserMessage message_;
    std::string author_;
    bool isOwn_;
    std::shared_ptr<platform::Text> words_;
};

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
