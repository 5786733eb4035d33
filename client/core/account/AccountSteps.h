#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Account.h"

namespace quill {

class Auth;
struct AuthenticationTypeModel;
struct AssetDownloads;
class DialogPopupController;
enum class LoginResult;
class NuxModel;
class RemoteRequestService;
class RequestLoginToken;
class ShowAuthOptions;
class StateController;
class User;
struct RemoteRequest;
struct UserLoginPendingState;
class WindowController;

/// The base of the steps by which an account comes to a name, an e-mail address and a password, or
/// the player to another account. Each asks the server once and tells the player why it was
/// refused. Who doesn't wait for the reply goes on, and finds later what the server has done.
class AccountStep : public BusDispatcher {
public:
    void postConstruct();

    /// Hears once whether the server accepted the step, as far as the player has waited.
    using Callback = std::function<void(bool accepted)>;

protected:
    struct Outcome {
        bool isAccepted;
        std::function<void()> next;  // what a player who still waits sees then
    };
    /// Keeps what the reply says.
    using OnReply = std::function<Outcome(const wire::AccountReply& reply)>;
    void ask(const char* request, const json::object& vars, Callback callback, OnReply onReply);
    Outcome refusal(const char* textKey);
    /// Tells the player when there is no room for it.
    bool keepPassword(const std::string& password);
    void alert(std::string_view textKey);
    void switchTo(const std::string& state);

    Inject<Auth> auth_;
    Inject<User> user_;
    Inject<DialogPopupController> dialogs_;

private:
    void answer(bool isAccepted);
    void onLeft();

    Inject<RemoteRequestService> http_;
    std::shared_ptr<RemoteRequest> awaited_;
    Callback callback_;
};

/// Gives the current account a name, and leads on to what it still lacks.
class AddUsername : public AccountStep {
public:
    void execute(const std::string& name, Callback callback);

private:
    void goOn();

    Inject<AuthenticationTypeModel> type_;
    Inject<ShowAuthOptions> authOptions_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
};

/// Gives the current account an e-mail address.
class AddEmail : public AccountStep {
public:
    void execute(const std::string& email, Callback callback);
};

/// Gives the current account a password, by which the player gets it back on any device.
class AddPassword : public AccountStep {
public:
    void execute(const std::string& password, Callback callback);

private:
    void onAccepted(const std::string& password, const wire::AccountReply& account);
    Outcome onRefused(std::string_view result);
};

/// Makes a new account from a name, an e-mail address and a password, in this order.
class CreateAccount : public AccountStep {
public:
    void checkForNewUser(const std::string& name, Callback callback);
    void checkEmail(const std::string& email, Callback callback);
    /// Also when an earlier one was accepted.
    void skipEmail() { email_.clear(); }
    void addPassword(const std::string& password, Callback callback);

private:
    // As far as the server has accepted them.
    std::string name_;
    std::string email_;
};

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
    Inject<AssetDownloads> downloads_;
    std::string username_;
};

/// Logs an administrator in to a player's account.
class AdminSpoofLogin : public AccountStep {
public:
    void execute(const std::string& name, Callback callback);
};

}  // namespace quill
