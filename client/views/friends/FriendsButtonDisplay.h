#pragma once

#include "client/ui/Panel.h"
#include "client/ui/button/BitmapTextButton.h"

namespace quill {

class DialogPopupController;
class IsTutorialStrategy;
class StartScreenNotification;
class StateController;
class TutorialProgress;
class UnlocksStrategy;
class UserChatModel;
class UserFriendsModel;
class WindowController;

/// The round button that opens the friends, with how many of them are here and how much of what
/// they have written is unread. The start screen and the match have it.
class FriendsButtonDisplay : public Panel {
public:
    void postConstruct();

    std::shared_ptr<BitmapTextButton> friendsButton;

private:
    void showFriends();
    void showMessages();
    void open();

    Inject<DialogPopupController> dialogs_;
    Inject<IsTutorialStrategy> lesson_;
    Inject<StateController> states_;
    Inject<TutorialProgress> lessons_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<UserChatModel> chats_;
    Inject<UserFriendsModel> friends_;
    Inject<WindowController> windows_;
    std::shared_ptr<StartScreenNotification> friendsCount_;
    std::shared_ptr<StartScreenNotification> messagesCount_;
};

}  // namespace quill
