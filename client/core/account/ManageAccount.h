#pragma once

#include <functional>
#include <string>

#include "base/BusListener.h"

namespace quill {

class Auth;
class DoLogin;
struct AuthenticationTypeModel;
class User;
struct UserLoginPendingState;
class WindowController;

/// The ways into an account and out of it, and to its screen, before which whoever has no name yet
/// is asked for one.
class ManageAccount : public BusListener {
public:
    /// Whether the screen comes at once.
    bool willDisplay() const;
    void execute();
    /// Goes on with what the player wanted the name for, unless they close the question. If that
    /// is a screen, it also comes after all other steps.
    void askForName(std::function<void()> wish, const std::string& screen = {});

    // Both lead back to where the player comes from.
    void logIn(const std::string& from);
    void create(const std::string& from);
    /// Whether the player would find the account again, or hasn't played yet.
    bool mayLogOut(bool hasPlayed) const;

private:
    Inject<Auth> auth_;
    Inject<AuthenticationTypeModel> type_;
    Inject<DoLogin> login_;
    Inject<User> user_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
};

}  // namespace quill
