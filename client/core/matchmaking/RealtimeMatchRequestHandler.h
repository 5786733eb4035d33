/*
 * Declares a bus dispatcher that takes challenges in two forms, as a wire message and as a
 * MatchChallenge, and shows or declines the latter. The collaborators are only declared ahead,
 * which is enough for references and injected fields; code that calls them needs their own
 * headers.
 */
#pragma once

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Matchmaking.h"

namespace quill {

class CallbackAfterLoads;
class DialogPopupController;
class SocketService;
class SoundSystem;
class StartMatchModel;
class TapPause;
class User;
struct MatchChallenge;

/// Asks the player whether they want to play against somebody who has challenged them.
class RealtimeMatchRequestHandler : public BusDispatcher {
public:
    void postConstruct();

private:
    void onMessage(const wire::MatchRequested& request);
    void onChallenged(const MatchChallenge& challenge);
    void show(const MatchChallenge& challenge);
    void decline(const MatchChallenge& challenge);

    Inject<CallbackAfterLoads> afterLoads_;
    Inject<DialogPopupController> dialogs_;
    Inject<SocketService> socket_;
    Inject<SoundSystem> sound_;
    Inject<StartMatchModel> start_;
    Inject<TapPause> pause_;
    Inject<User> user_;
};

}  // namespace quill
