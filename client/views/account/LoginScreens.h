#pragma once

#include <functional>
#include <string>

#include "client/views/ViewComponent.h"

namespace quill {

class AddEmail;
class AddPassword;
class AddUsername;
class AdminLoginStrategy;
class AdminSpoofLogin;
class Auth;
struct AuthenticationTypeModel;
class ButtonLoadingController;
class Config;
class CreateAccount;
class NuxModel;
class PasswordAuthModel;
struct UserLoginPendingState;
class WindowController;

/// What the screens have in common that ask for a name, an e-mail address and a password: some
/// words, a field, and a button to go on.
class BaseLoginScreen : public ViewComponent {
protected:
    void init() override;
    void compose() override;

    virtual std::string getTitle() const = 0;
    virtual std::string getInstructions() const = 0;
    virtual void onSubmitClick(const std::string& text) = 0;
    virtual bool showSkipButton() const { return false; }
    virtual void onSkipButtonClick() {}

    /// Turns a wheel on the button until the account step calls back, and then goes on if it was
    /// accepted.
    std::function<void(bool accepted)> untilAnswered(std::function<void()> next = {});
    /// Tells the player the reason unless all is well.
    bool check(bool isGood, const char* reasonKey, const std::vector<std::string>& values = {});
    void switchState(const std::string& state);
    /// To where the player was on the way, or to the start.
    void goOn();

    Inject<Auth> auth_;
    Inject<AuthenticationTypeModel> type_;
    std::shared_ptr<TextField> field_;

private:
    void submit();

    Inject<ButtonLoadingController> loading_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
    std::shared_ptr<BitmapTextButton> submitButton_;
};

/// Asks for the name of an account, new or known.
class LoginScreenView : public BaseLoginScreen {
protected:
    void compose() override;
    std::string getTitle() const override;
    std::string getInstructions() const override;
    void onSubmitClick(const std::string& name) override;

private:
    bool isGood(const std::string& name);

    Inject<AddUsername> adding_;
    Inject<AdminLoginStrategy> administrators_;
    Inject<AdminSpoofLogin> adminLogin_;
    Inject<CreateAccount> creating_;
    Inject<PasswordAuthModel> login_;
};

/// Asks for an e-mail address.
class EmailScreenView : public BaseLoginScreen {
protected:
    void compose() override;
    std::string getTitle() const override;
    std::string getInstructions() const override;
    void onSubmitClick(const std::string& email) override;
    bool showSkipButton() const override;
    void onSkipButtonClick() override;

private:
    void onAdded();

    Inject<AddEmail> adding_;
    Inject<CreateAccount> creating_;
    Inject<NuxModel> lessons_;
};

/// Asks for a password, new or known.
class PasswordScreenView : public BaseLoginScreen {
protected:
    void compose() override;
    std::string getTitle() const override;
    std::string getInstructions() const override;
    void onSubmitClick(const std::string& password) override;
    bool showSkipButton() const override;
    void onSkipButtonClick() override;

private:
    Inject<AddPassword> adding_;
    Inject<Config> config_;
    Inject<CreateAccount> creating_;
    Inject<PasswordAuthModel> login_;
};

}  // namespace quill
