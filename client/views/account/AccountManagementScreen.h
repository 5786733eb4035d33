#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

class Auth;
struct AuthenticationTypeModel;
struct BuildSettings;
class User;
struct UserLoginPendingState;

/// Shows by what the player can get the account back, and leads to what is missing.
class AccountManagementScreen : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    struct Column {
        std::shared_ptr<platform::Text> status;
        std::shared_ptr<BitmapTextButton> button;
    };

    Column addColumn(double x, const char* titleKey, std::function<void()> click);
    void refresh();
    void changePassword();
    void add(const char* state);

    Inject<Auth> auth_;
    Inject<AuthenticationTypeModel> type_;
    Inject<BuildSettings> settings_;
    Inject<User> user_;
    Inject<UserLoginPendingState> pending_;
    Column email_;
    Column password_;
};

}  // namespace quill
