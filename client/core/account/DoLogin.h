#pragma once

#include "base/BusListener.h"

namespace quill {

struct AuthenticationTypeModel;
class Config;
class DialogPopupController;
class WindowController;

/// Leads the player to the login.
class DoLogin : public BusListener {
public:
    /// Says that the login has ended, and asks whether to log in.
    void promptToLogin();
    void execute();
    /// Asks a player without an account whether they are new.
    void fromLoggedOut();

private:
    Inject<AuthenticationTypeModel> type_;
    Inject<Config> config_;
    Inject<DialogPopupController> dialogs_;
    Inject<WindowController> windows_;
};

}  // namespace quill
