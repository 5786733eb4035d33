#pragma once

#include <memory>
#include <vector>

#include "base/BusListener.h"
#include "base/GrowingPause.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class AccessDeniedResendBacklog;
class Auth;
class DoLogin;
class NoAuthStates;
class RequestLoginToken;
class SocketService;
class StateController;
class User;
enum class LoginResult;
struct RemoteRequest;
struct RequestFailure;

/// Keeps the player logged in: when a server refuses the token it gets a new one, and only when
/// that fails the player has to do something. It also carries out the logout.
class MaintainAuthentication : public BusListener {
public:
    void postConstruct();

private:
    void onAccessDenied(const RequestFailure& failure);
    void onNeedAuth();
    void login();
    void onResult(LoginResult result);
    void onRefused(LoginResult result);
    void stopTrying();
    void onReady();
    void failRefusedRequests();
    void leaveScreensOfTheAccount();
    void onAuthenticated(const json::object& message);
    void onLogout();
    void onForceLogout();
    void logout();

    Inject<AccessDeniedResendBacklog> backlog_;
    Inject<Auth> auth_;
    Inject<User> user_;
    Inject<RequestLoginToken> requestLogin_;
    Inject<DoLogin> doLogin_;
    Inject<NoAuthStates> noAuthStates_;
    Inject<StateController> states_;
    Inject<SocketService> sockets_;
    static constexpr int LONGEST_PAUSE = 16;  // seconds
    GrowingPause pause_{2, LONGEST_PAUSE};
    std::vector<std::shared_ptr<RemoteRequest>> refused_;
};

}  // namespace quill
