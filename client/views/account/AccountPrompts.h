#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class AddUsername;
class Auth;
struct AuthenticationTypeModel;
class DoLogin;
class NuxModel;
class RequestLoginToken;
class User;
struct UserLoginPendingState;
enum class LoginResult;

/// Asks whether the player is new. It is opened with `doNux` for the very first start.
class AccountRequiredWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;
    void loaded() override;

private:
    void beginAsNewPlayer();
    void onAccount(LoginResult result);

    Inject<Auth> auth_;
    Inject<DoLogin> login_;
    Inject<NuxModel> nux_;
    Inject<RequestLoginToken> accounts_;
    Inject<User> user_;
};

/// Asks a player without a name for one.
class EnterUserNameWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    bool isRequired() const;
    void addButtons(Group& page);
    void submit();
    void skip();

    Inject<AddUsername> adding_;
    Inject<AuthenticationTypeModel> type_;
    Inject<NuxModel> nux_;
    Inject<UserLoginPendingState> pending_;
    std::shared_ptr<TextField> field_;
};

}  // namespace quill
