#pragma once

#include <string>

#include "base/BusListener.h"

namespace quill {

class DoLogin;
class ManageAccount;
class NoAuthStates;
class ShowAuthOptions;
class TutorialProgress;
class User;
struct UserLoginPendingState;

/// The way from the start screen to another one. Whoever lacks the account that it needs is asked
/// for it on the way.
class GoToScreen : public BusListener {
public:
    void execute(const std::string& state);

private:
    Inject<DoLogin> login_;
    Inject<ManageAccount> account_;
    Inject<NoAuthStates> needs_;
    Inject<ShowAuthOptions> authOptions_;
    Inject<TutorialProgress> lessons_;
    Inject<User> user_;
    Inject<UserLoginPendingState> pending_;
};

}  // namespace quill
