#pragma once

#include "base/BusListener.h"

namespace quill {

struct AuthenticationTypeModel;
class DialogPopupController;
class NuxModel;
class PopupSequenceController;
class User;
class UserLevelModel;
struct UserLoginPendingState;
class WindowController;

/// Offers a way back to the account, once, when somebody with a name has been in a match.
class OfferWayBack : public BusListener {
public:
    /// False when there is nothing to ask.
    bool execute();

private:
    void askForAddress();

    Inject<AuthenticationTypeModel> loginType_;
    Inject<DialogPopupController> dialogs_;
    Inject<NuxModel> nux_;
    Inject<PopupSequenceController> popups_;
    Inject<User> user_;
    Inject<UserLevelModel> level_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
};

}  // namespace quill
