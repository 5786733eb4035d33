#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "base/Received.h"
#include "client/controller/BusDispatcher.h"

namespace quill {

class CallbackAfterLoads;
class DialogPopupController;
class SocketMetaGameRequestManager;
class StateController;
class TapPause;
class WindowController;
struct WindowChange;

/// Shows who wants to be the player's friend, one after the other and never during a match, and
/// sends the player's answers.
class FriendRequestsDisplay : public BusDispatcher {
public:
    void postConstruct();
    /// The requests that came together with the friends.
    void showFriendRequests(const std::vector<Received>& requests);

private:
    void onRequest(const platform::Message& message);
    void add(const Received& request);
    /// Shows the oldest one that waits, unless this is no time for it.
    void showNext();
    void onHidden(const WindowChange& window);
    void answer(bool accept);
    Chain<> tell(Received request, bool accept);
    void forget();

    Inject<CallbackAfterLoads> afterLoads_;
    Inject<DialogPopupController> dialogs_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<StateController> states_;
    Inject<TapPause> pause_;
    Inject<WindowController> windows_;
    std::deque<Received> waiting_;
    std::optional<Received> shown_;  // until the player has answered
    bool isAnswering_ = false;       // the server has yet to hear the last answer
    platform::Lifetime asked_;       // of the dialog and its answer
};

}  // namespace quill
