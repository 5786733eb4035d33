/*
 * Takes friend requests through a few places: waiting_ holds those still to be asked, shown_ the
 * one in the dialog, answered_ the one whose answer is on its way, and putOff_ those closed
 * without a button. Requests arrive singly or along with the friend list, and add() lets each
 * person in once. showNext() opens at most one dialog and simply returns when the time is wrong,
 * so it is called again after everything that may have cleared the way: a displayed state, a
 * hidden window, an answer, a new request.
 */
#include "client/core/friends/FriendRequestsDisplay.h"

#include <algorithm>
#include <utility>

#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/TapPause.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/friends/AskAndWait.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(FriendRequestsDisplay)

void FriendRequestsDisplay::postConstruct() {
    meta_->addListener(life_, this, &FriendRequestsDisplay::onRequest);
    listen(StateEvent::DISPLAYED, &FriendRequestsDisplay::showNext);
    listen(WindowEvent::WAS_HIDDEN, &FriendRequestsDisplay::onHidden);
    listen(UserEvent::CHANGED, &FriendRequestsDisplay::forget);
}

void FriendRequestsDisplay::onRequest(const wire::FriendRequested& request) {
    add(request);
    showNext();
}

void FriendRequestsDisplay::showFriendRequests(const std::vector<wire::FriendRequested>& requests) {
    forgetFriends();
    // The list is walked from its end: A, B, C enter an empty queue as C, B, A, so C is asked
    // about first.
    std::for_each(requests.rbegin(), requests.rend(), [this](const auto& each) { add(each); });
    afterLoads_->execute(life_.guard([this] { showNext(); }));
}

void FriendRequestsDisplay::add(const wire::FriendRequested& request) {
    const auto isSame = [&](const wire::FriendRequested& known) {
        return known.userId == request.userId;
    };
    // A person is looked for in all four places, since a request that is on screen or being
    // answered has already left the queue. Once the answer is through, the same person can ask
    // again.
    const bool isKnown = std::ranges::any_of(waiting_, isSame) ||
                         std::ranges::any_of(putOff_, isSame) || (shown_ && isSame(*shown_)) ||
                         (answered_ && isSame(*answered_));
    if (!isKnown) waiting_.push_back(request);
}

void FriendRequestsDisplay::forgetFriends() {
    const auto isFriend = [this](const wire::FriendRequested& request) {
        return friends_->isFriend(request.userId);
    };
    std::erase_if(waiting_, isFriend);
    std::erase_if(putOff_, isFriend);
    if (!shown_ || !isFriend(*shown_)) return;
    // Emptied before the window is hidden, as onHidden() would otherwise take the request for an
    // interrupted one and put it back at the front.
    shown_.reset();
    windows_->hideWindow(Windows::CONFIRM_DIALOG);
}

void FriendRequestsDisplay::showNext() {
    const bool isBusy = shown_ || answered_ || waiting_.empty() ||
                        // Its answer would count for this question.
                        windows_->isShown(Windows::CONFIRM_DIALOG) ||
                        // The player is still reading, perhaps who has become a friend.
                        windows_->isShown(Windows::ALERT_DIALOG);
    // Nothing is lost by returning here: the request stays in waiting_ until a later call finds
    // the way clear.
    if (isBusy || !states_->firstStateLoaded() || states_->loading() || states_->inGame() ||
        states_->state() == States::SPLASH_SCREEN) {
        return;
    }
    // From here on shown_ marks the display as busy, and the dialog's text and all three of its
    // endings work on it.
    shown_ = waiting_.front();
    waiting_.pop_front();
    pause_->begin();
    const auto dialog = dialogs_->confirm(localeText("friends.requestReceived", {shown_->userName}),
                                          localeText("friends.requestReceived.ignore"),
                                          localeText("friends.requestReceived.accept"),
                                          DataMap::with(DialogPopupController::MAY_WAIT, true));
    // All three listeners live as long as asked_, which forget() renews when the account changes,
    // so a dialog of the earlier account can't answer for the next one.
    dialog->events().listen(WindowResult::CONFIRMED, asked_, [this] { answer(true); });
    dialog->events().listen(WindowResult::CANCELLED_WITH_BUTTON, asked_, [this] { answer(false); });
    dialog->events().listen(WindowResult::CANCELLED, asked_, this, &FriendRequestsDisplay::putOff);
}

void FriendRequestsDisplay::onHidden(const WindowChange& window) {
    const std::string& name = window.c.empty() ? window.name : window.c;
    const bool isQuestion = name == Windows::CONFIRM_DIALOG;
    // These are the two windows that showNext() gives way to. An alert counts too, so after the
    // message from tell() the queue goes on when the player closes it.
    if (!isQuestion && name != Windows::ALERT_DIALOG) return;
    // Something else has closed it, like the beginning of a match: the question comes back.
    if (isQuestion && shown_) waiting_.push_front(*std::exchange(shown_, std::nullopt));
    after(platform::NEXT_FRAME, &FriendRequestsDisplay::showNext);
}

void FriendRequestsDisplay::answer(bool accept) {
    if (!shown_) return;
    // The request moves on before anything is sent. With shown_ empty, the closing dialog neither
    // puts it off nor brings it back, while answered_ still holds up the next question and keeps
    // the same person from being queued twice.
    answered_ = std::exchange(shown_, std::nullopt);
    const auto onAnswer = [this](const std::optional<wire::FriendRequestHandled>& result) {
        answered_.reset();
        // When the wait ends without an answer there is nothing to tell, but the queue goes on all
        // the same.
        if (result) tell(*result);
        after(platform::NEXT_FRAME, &FriendRequestsDisplay::showNext);
    };
    asking_->execute(wire::HandleFriendRequest{answered_->userId, answered_->userName, accept},
                     onAnswer);
}

/// A dialog that ends with a button says so before this.
void FriendRequestsDisplay::putOff() {
    // After a button, answer() has already emptied shown_ and nothing happens here. Otherwise the
    // request rests in putOff_ until askAgain(), and onHidden() finds nothing to bring back.
    if (shown_) putOff_.push_back(*std::exchange(shown_, std::nullopt));
}

void FriendRequestsDisplay::askAgain() {
    // The exchange empties putOff_ before the loop starts. What was put off lines up behind the
    // requests that are already waiting.
    for (const auto& request : std::exchange(putOff_, {})) waiting_.push_back(request);
    showNext();
}

// A request that was turned down without an error gets no message.
void FriendRequestsDisplay::tell(const wire::FriendRequestHandled& result) {
    if (!result.error.empty()) {
        dialogs_->basic(localeText("friends.error"));
    } else if (result.accept) {
        dialogs_->basic(localeText("friends.handle.isFriend", {result.userName}));
    }
}

void FriendRequestsDisplay::forget() {
    asked_.renew();
    waiting_.clear();
    putOff_.clear();
    answered_.reset();
    if (!shown_) return;
    // As in forgetFriends(), this comes before hiding, or the request would return to the queue
    // that was just cleared.
    shown_.reset();
    windows_->hideWindow(Windows::CONFIRM_DIALOG);
}

}  // namespace quill
