#pragma once

#include "client/views/account/BaseLoginScreen.h"

namespace quill {

class AddEmail;
class AddPassword;
class AddUsername;
class AdminLoginStrategy;
class AdminSpoofLogin;
class Config;
class CreateAccount;
class NuxModel;
class PasswordAuthModel;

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
