#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Friends.h"

namespace quill {

class AskAndWait;
class CallbackAfterLoads;
class DialogPopupController;
class SocketMetaGameRequestManager;
class StateController;
class TapPause;
class UserFriendsModel;
class WindowController;
struct WindowChange;

/// Shows who wants to be the player's friend, one after the other and never during a match, and
/// sends the player's answers. Whoever gives none is asked again when they look at their friends,
/// or after the next start.
class FriendRequestsDisplay : public BusDispatcher {
public:
    void postConstruct();
    /// The requests that came together with the friends.
    void showFriendRequests(const std::vector<wire::FriendRequested>& requests);
    /// Asks once more what the player has put off.
    void askAgain();

private:
    void onRequest(const wire::FriendRequested& request);
    void add(const wire::FriendRequested& request);
    /// Who asked each other in the same moment are friends without an answer.
    void forgetFriends();
    /// Shows the oldest one that waits, unless this is no time for it.
    void showNext();
    void onHidden(const WindowChange& window);
    void answer(bool accept);
    void putOff();
    void tell(const wire::FriendRequestHandled& result);
    void forget();

    Inject<AskAndWait> asking_;
    Inject<CallbackAfterLoads> afterLoads_;
    Inject<DialogPopupController> dialogs_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<StateController> states_;
    Inject<TapPause> pause_;
    Inject<UserFriendsModel> friends_;
    Inject<WindowController> windows_;
    std::deque<wire::FriendRequested> waiting_;
    std::vector<wire::FriendRequested> putOff_;
    std::optional<wire::FriendRequested> shown_;     // until the player has answered
    std::optional<wire::FriendRequested> answered_;  // until the server has heard it
    platform::Lifetime asked_;                       // of the dialog and its answer
};

}  // namespace quill
