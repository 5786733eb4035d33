#pragma once

#include <string>

#include "client/core/account/AccountStep.h"

namespace quill {

struct AuthenticationTypeModel;
class ShowAuthOptions;
struct UserLoginPendingState;
class WindowController;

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

}  // namespace quill
