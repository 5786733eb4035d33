#pragma once

#include "client/core/session/SessionStep.h"

namespace platform {
class NativeStage;
}

namespace quill {

class ForbidAutomaticRequests;
class LoginSyncHttp;
class LoginSyncSocket;
class PlatformConstants;
class VerifyClientId;
class WindowController;

/// Tells the server of each new session, and asks it after every absence whether the account still
/// plays here.
class SyncOnSessionStart : public BusDispatcher {
public:
    void postConstruct();

private:
    void onNewSession();
    void onActivated();
    void sync(SessionStep& step);
    bool isForbidden();

    Inject<ForbidAutomaticRequests> forbid_;
    Inject<LoginSyncHttp> rewards_;
    Inject<LoginSyncSocket> gameStarted_;
    Inject<PlatformConstants> platform_;
    Inject<User> user_;
    Inject<VerifyClientId> clientId_;
    Inject<WindowController> windows_;
    Inject<platform::NativeStage> stage_;
};

}  // namespace quill
