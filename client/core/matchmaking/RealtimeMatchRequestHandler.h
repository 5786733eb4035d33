#pragma once

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Matchmaking.h"

namespace quill {

class CallbackAfterLoads;
class DialogPopupController;
class RealtimeQueueManager;
class SocketService;
class SoundSystem;
class StartMatchModel;
class StateController;
class TapPause;
class User;
class WindowController;
struct MatchChallenge;

/// Asks the player whether they want to play against somebody who has challenged them.
class RealtimeMatchRequestHandler : public BusDispatcher {
public:
    void postConstruct();

private:
    void onMessage(const wire::MatchRequested& request);
    void onChallenged(const MatchChallenge& challenge);
    void show(const MatchChallenge& challenge);
    /// Whether the player is about to play against the same one.
    bool isAwaited(const MatchChallenge& challenge) const;
    void cancelOtherChoice();
    void decline(const MatchChallenge& challenge);

    Inject<CallbackAfterLoads> afterLoads_;
    Inject<DialogPopupController> dialogs_;
    Inject<RealtimeQueueManager> queue_;
    Inject<SocketService> socket_;
    Inject<SoundSystem> sound_;
    Inject<StartMatchModel> start_;
    Inject<StateController> states_;
    Inject<TapPause> pause_;
    Inject<User> user_;
    Inject<WindowController> windows_;
};

}  // namespace quill
