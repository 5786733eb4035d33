#pragma once

#include <string>

#include "client/core/account/AccountStep.h"

namespace quill {

class DLCManager;
class NuxModel;
class RequestLoginToken;
class StateController;
enum class LoginResult;

/// Logs the player in to an existing account, by the name from one screen and the password from the
/// next.
class PasswordAuthModel : public AccountStep {
public:
    void setUsername(const std::string& name) { username_ = name; }
    void submitAuthByPassword(const std::string& password, Callback callback);

private:
    void onLoggedIn();
    void onFailed(LoginResult result);

    Inject<RequestLoginToken> requestLogin_;
    Inject<NuxModel> nux_;
    Inject<StateController> states_;
    Inject<DLCManager> dlcManager_;
    std::string username_;
};

}  // namespace quill
