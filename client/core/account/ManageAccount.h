#pragma once

#include "base/BusListener.h"

namespace quill {

struct AuthenticationTypeModel;
class User;
struct UserLoginPendingState;
class WindowController;

/// Leads to the screen of the account; whoever has no name yet is asked for one first.
class ManageAccount : public BusListener {
public:
    /// Whether the screen comes at once.
    bool willDisplay() const;
    void execute();

private:
    Inject<AuthenticationTypeModel> type_;
    Inject<User> user_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
};

}  // namespace quill
