#pragma once

#include <functional>
#include <string>

#include "base/BusListener.h"

namespace quill {

struct AuthenticationTypeModel;
class User;
struct UserLoginPendingState;
class WindowController;

/// Leads to the screen of the account, and asks for the name that it lacks.
class ManageAccount : public BusListener {
public:
    /// Whether the screen comes at once.
    bool willDisplay() const;
    void execute();
    /// Goes on with what the player wanted the name for, unless they close the question. If that
    /// is a screen, it also comes after all other steps.
    void askForName(std::function<void()> wish, const std::string& screen = {});

private:
    Inject<AuthenticationTypeModel> type_;
    Inject<User> user_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
};

}  // namespace quill
