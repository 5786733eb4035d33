#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"

namespace wire {
struct AccountReply;
}

namespace quill {

class Auth;
class DialogPopupController;
class RemoteRequestService;
class User;
struct RemoteRequest;
struct RequestFailure;
struct SteamTicket;

enum class LoginResult {
    SUCCESS,
    SAVE_ERROR,  // logged in, but the new account's id can't be kept
    INVALID,
    DISCONNECT,
    BANNED,
    OUT_OF_DATE,
    LOGGED_OUT,  // the player has logged out meanwhile
};

/// Gets a login token, one request at a time. Who asks for the same login meanwhile gets its
/// result, others come after it.
class RequestLoginToken : public BusDispatcher {
public:
    using Callback = std::function<void(LoginResult result)>;

    void postConstruct();

    /// Logs the player in again, by the way that is stored.
    void execute(Callback onResult);
    /// Becomes the stored way when it succeeds.
    void loginByPassword(const std::string& username, const std::string& password,
                         Callback onResult);
    /// `nuxBackgroundAccount`: the player doesn't know of it, since the tutorial needs it.
    void createNewAutomatic(bool nuxBackgroundAccount, Callback onResult);

    /// Ends the running login when this is its request; the server won't answer it.
    bool refuse(const std::shared_ptr<RemoteRequest>& request);
    /// Gives up whatever runs or waits.
    void cancel();

private:
    enum class Kind { AGAIN, BY_PASSWORD, NEW_DEVICE_ACCOUNT };
    struct Login {
        Kind kind;
        std::string username;
        std::string password;
        bool nuxBackgroundAccount = false;

        bool operator==(const Login&) const = default;
    };
    struct Caller {
        Login login;
        Callback onResult;
    };

    void add(Login login, Callback onResult);
    void start();
    void askSteam();
    void onSteamTicket(const SteamTicket& ticket);
    void request(const json::object& vars);
    json::object credentials(const std::string& method);
    void onReply(const json::value& reply);
    bool keep(wire::AccountReply account);
    void onReady();
    void onNotKept();
    void tellOfLoss();
    void onFail(const RequestFailure& failure);
    void onLeft();
    void finish(LoginResult result);
    void tell(LoginResult result, const std::function<bool(const Caller& caller)>& isMeant);

    Inject<Auth> auth_;
    Inject<User> user_;
    Inject<RemoteRequestService> http_;
    Inject<DialogPopupController> dialogs_;
    std::deque<Caller> callers_;
    std::optional<Login> running_;
    std::shared_ptr<RemoteRequest> request_;
};

}  // namespace quill
