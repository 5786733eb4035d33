#pragma once

#include <functional>

#include "client/core/account/AccountStep.h"

namespace quill {

class RequestLoginToken;
struct SteamTicket;
struct UserLoginPendingState;
class WindowController;

/// Links the current account to the player's account of the desktop store, or logs in by that.
class ConnectToSteam : public AccountStep {
public:
    void connect();
    void disconnect();
    /// Holds the shared screen lock until `onEnd` has been called; `onSuccess` comes before it.
    void authenticate(std::function<void()> onSuccess, std::function<void()> onEnd = {});

private:
    void onTicket(const SteamTicket& ticket);
    void onLinked(std::string_view steamId);

    Inject<RequestLoginToken> requestLogin_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
};

}  // namespace quill
