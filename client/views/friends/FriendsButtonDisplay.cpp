/*
 * Builds the round friends button with its two badges and keeps their numbers in step with the
 * friends and chat models. The badges must exist before the listeners and the first showFriends()
 * and showMessages(), since both write straight into them. No event carries a number: each one
 * only makes the count be read anew. A click runs through open(), which ends in the friends
 * window, a dialog or nothing.
 */
#include "client/views/friends/FriendsButtonDisplay.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/chat/UserChatModel.h"
#include "client/core/friends/FriendsEvent.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/popups/DrawNotificationIcon.h"
#include "rules/state/match/IsTutorialStrategy.h"

namespace quill {

class FriendManagerPopup;

INJECTABLE(FriendsButtonDisplay)

namespace {

constexpr platform::Point RIGHT_RIM{52, -15};
// As far left as it can beat without leaving the screen.
constexpr platform::Point LEFT_RIM{-8, -15};

}  // namespace

void FriendsButtonDisplay::postConstruct() {
    // The button itself is silent because open() plays the sound; with a click sound here, two
    // would be heard.
    friendsButton = addButton("startButtonCircleOrange", localeText("startScreen.friends.v2"), 0, 0,
                              {.size = 21, .sound = ClickSounds::NONE, .color = Letters::BROWN},
                              [this] { open(); });
    friendsButton->hangSign(drawer_->image("startSignFriends"));
    // A tutorial match hides the button only while it goes on: once the start screen is the
    // pending state, the button shows although the game state still holds. This is decided once,
    // while building.
    const bool isLesson = lesson_->isAnyTutorialMatch() && states_->inGame() &&
                          states_->pendingState() != States::START_SCREEN;
    friendsButton->setVisible(!isLesson);
    messagesCount_ = friendsButton->addPart<StartScreenNotification>(LEFT_RIM.x, LEFT_RIM.y,
                                                                     DrawNotificationIcon::RED);
    messagesCount_->letPulse();
    friendsCount_ = friendsButton->addPart<StartScreenNotification>(RIGHT_RIM.x, RIGHT_RIM.y,
                                                                    DrawNotificationIcon::GREEN);
    listen(FriendsEvent::UPDATED, &FriendsButtonDisplay::showFriends);
    // Also whose messages count depends on who is a friend.
    listen(FriendsEvent::UPDATED, &FriendsButtonDisplay::showMessages);
    listen(MESSAGES_UPDATED, &FriendsButtonDisplay::showMessages);
    // Fills both badges by hand, as no event may come for a while.
    showFriends();
    showMessages();
}

void FriendsButtonDisplay::showFriends() { friendsCount_->setAmount(friends_->getOnlineCount()); }

void FriendsButtonDisplay::showMessages() { messagesCount_->setAmount(chats_->getUnreadCount()); }

void FriendsButtonDisplay::open() {
    sound_->playSound(ClickSounds::NAVIGATE);
    // The sound has been played by now, so a refused click is heard but opens nothing.
    if (!lessons_->isStartScreenButtonAllowed("friends")) return;
    if (unlocks_->isShopUnlocked()) {
        windows_->showWindow<FriendManagerPopup>();
    } else {
        dialogs_->basic(localeText("singlePlayer.unlock.body"));
    }
}

}  // namespace quill
