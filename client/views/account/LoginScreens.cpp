/*
 * Three screens ask in turn for a name, an e-mail address and a password, on a common base that
 * lays out the field and guards its submission. What a screen says, whether it can be skipped and
 * which account step gets the text depend on the shared AuthenticationTypeModel. Logging in leads
 * from the name straight to the password, while for a new user an accepted address leads to the
 * password screen. When something is added to an existing account, goOn() ends the way at the
 * pending state or the start screen.
 */
#include <functional>
#include <string>

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AccountSteps.h"
#include "client/core/account/AdminLoginStrategy.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/framework/config/Config.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/ui/Group.h"
#include "client/ui/TextField.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/button/ButtonLoadingController.h"
#include "client/views/ViewComponent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "wire/VerifyInput.h"

namespace quill {

/// What the screens have in common that ask for a name, an e-mail address and a password: some
/// words, a field, and a button to go on.
class BaseLoginScreen : public ViewComponent {
protected:
    void init() override;
    void compose() override;

    virtual std::string getTitle() const = 0;
    virtual std::string getInstructions() const = 0;
    // Gets the text just as typed, neither trimmed nor checked, and only while the view isn't
    // locked.
    virtual void onSubmitClick(const std::string& text) = 0;
    // Asked once, while the screen is composed; onSkipButtonClick() matters only where this
    // returns true.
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
    void onSubmitClick(const std::string& typed) override;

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
    // Runs after an address was accepted for an account that isn't new.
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

INJECTABLE(EmailScreenView)
INJECTABLE(LoginScreenView)
INJECTABLE(PasswordScreenView)

namespace {
constexpr const char* GROUND = "background/qm_login_bg_ios.jpg";
}

void BaseLoginScreen::init() {
    preloadImage(GROUND);
    preloadSheet("ui-options");
    windows_->hideAll();
}

void BaseLoginScreen::compose() {
    addBackground(GROUND);
    addLabel(getTitle(), 0, -216, {.size = 30});
    addLabel(getInstructions(), 0, -161, {.width = 460});
    // The field exists only from here on, which is why derived screens call this compose() before
    // they set limits or a keyboard on it.
    field_ = addEntry(-235, -114, [this] { submit(); });
    submitButton_ = addButton("loginButton", localeText("login.common.submit"), -92, -2,
                              {.sound = ClickSounds::NAVIGATE}, [this] { submit(); });
    addWayBack([this] { send(MenuEvent::BACK); });
    if (!showSkipButton()) return;
    addDocked(Dock::BOTTOM_RIGHT)
        ->addButton("confirmWindowSkip", localeText("login.common.skip"), -190, -90,
                    {.sound = ClickSounds::NAVIGATE}, [this] { onSkipButtonClick(); });
}

void BaseLoginScreen::submit() {
    // The second press on Enter comes before the answer to the first.
    if (!viewControl_->isLocked()) onSubmitClick(field_->text());
}

// As callers pass the result as an argument, the wheel already turns when the account step starts.
// The step has to call the returned function, accepted or not, or the wheel goes on turning.
std::function<void(bool)> BaseLoginScreen::untilAnswered(std::function<void()> next) {
    loading_->beginButtonLoad(submitButton_.get());
    // Only the next step is tied to the screen's life. Resetting the button is not, and the
    // callback shares ownership of the button for that.
    if (next) next = life().guard(std::move(next));
    return [&loading = *loading_, button = submitButton_, next](bool accepted) {
        loading.endButtonLoad(button.get());
        if (accepted && next) next();
    };
}

// Returns what it was given, so that callers can chain checks or leave early on a fault.
bool BaseLoginScreen::check(bool isGood, const char* reasonKey,
                            const std::vector<std::string>& values) {
    if (!isGood) dialogs_->basic(localeText(reasonKey, values));
    return isGood;
}

void BaseLoginScreen::switchState(const std::string& state) {
    send(StateEvent::SWITCH_STATE, {state});
}

void BaseLoginScreen::goOn() {
    // The choice below makes a string of its own, so the event doesn't depend on this reference.
    const std::string& pending = pending_->pendingState;
    switchState(pending.empty() ? States::START_SCREEN : pending);
}

using Mode = AuthenticationTypeModel;

void LoginScreenView::compose() {
    BaseLoginScreen::compose();
    // Older names are longer.
    const bool isForNewName = type_->type != Mode::LOGIN_EXISTING && !administrators_->enabled();
    // The limit must not cut off a name that exists already. It is therefore left out for a login,
    // and for administrators whatever the type says: NEW_USER with administrators enabled has no
    // limit here either.
    if (isForNewName) field_->input().setMaxChars(VerifyName::MAX_LENGTH);
}

std::string LoginScreenView::getTitle() const {
    // Administrators come before the type, here as in the instructions and on submitting, so that
    // words and action agree.
    if (administrators_->enabled()) return "Admin Login";
    return localeText(type_->type == Mode::NEW_USER   ? "login.register.title"
                      : type_->type == Mode::MUST_ADD ? "login.mustAddName.title"
                                                      : "login.login.title");
}

std::string LoginScreenView::getInstructions() const {
    if (administrators_->enabled()) return "Enter the account name for your admin login.";
    return localeText(type_->type == Mode::NEW_USER   ? "username.directions"
                      : type_->type == Mode::MUST_ADD ? "login.mustAddName.body"
                                                      : "login.directions");
}

// The second check runs only if the first has passed, so a name with both faults brings up one
// dialog, the one about length.
bool LoginScreenView::isGood(const std::string& name) {
    return check(VerifyName::longEnough(name), "username.tooShort") &&
           check(VerifyName::validUsernameCharacters(name), "username.invalid");
}

void LoginScreenView::onSubmitClick(const std::string& typed) {
    const std::string name = VerifyName::trimmed(typed);
    // An existing name skips the rules, since it may be older than they are. For the other types
    // they hold even when an administrator is logging in.
    if (type_->type != Mode::LOGIN_EXISTING && !isGood(name)) return;
    if (administrators_->enabled()) {
        adminLogin_->execute(name, untilAnswered());
    } else if (type_->type == Mode::NEW_USER) {
        // No next step is given here or in the branches beside it: the callback only resets the
        // button, and this screen doesn't switch by itself.
        creating_->checkForNewUser(name, untilAnswered());
    } else if (type_->type == Mode::MUST_ADD) {
        adding_->execute(name, untilAnswered());
    } else {
        // The name has to be set before the switch, because the password screen hands the login
        // model nothing but the password.
        login_->setUsername(typed);  // some older names end with a blank
        switchState(States::PASSWORD_SCREEN);
    }
}

void EmailScreenView::compose() {
    BaseLoginScreen::compose();
    field_->input().setSoftKeyboardType("email");
    lessons_->complete(NuxModel::ADDRESS_ASKED);
}

std::string EmailScreenView::getTitle() const { return localeText("login.email.title"); }
std::string EmailScreenView::getInstructions() const { return localeText("email.directions"); }
// With MUST_ADD the player came to add an address, so the way out is back and not past it.
bool EmailScreenView::showSkipButton() const { return type_->type != Mode::MUST_ADD; }

void EmailScreenView::onSkipButtonClick() {
    creating_->skipEmail();
    // A password is still asked for if there is none; otherwise nothing is left to ask, and the
    // player goes on.
    auth_->getPassword().empty() ? switchState(States::PASSWORD_SCREEN) : goOn();
}

void EmailScreenView::onSubmitClick(const std::string& email) {
    if (!check(VerifyEmail::valid(email), "email.invalid")) return;
    // For a new user the address goes to the account being created, and a password always comes
    // next. For an existing account it is added directly, and onAdded() finds out whether a
    // password is still missing.
    if (type_->type == Mode::NEW_USER) {
        creating_->checkEmail(email,
                              untilAnswered([this] { switchState(States::PASSWORD_SCREEN); }));
    } else {
        adding_->execute(email, untilAnswered([this] { onAdded(); }));
    }
}

void EmailScreenView::onAdded() {
    // Without a password the success message is left out, because the player isn't done yet.
    if (auth_->getPassword().empty()) return switchState(States::PASSWORD_SCREEN);
    dialogs_->basicWithTitle(localeText("dialog.account.emailSuccess.title"),
                             localeText("dialog.account.emailSuccess.body"));
    goOn();
}

void PasswordScreenView::compose() {
    BaseLoginScreen::compose();
    field_->input().setDisplayAsPassword(true);
}

std::string PasswordScreenView::getTitle() const {
    return localeText(type_->type == Mode::LOGIN_EXISTING ? "login.password.title"
                                                          : "addPassword.title");
}

std::string PasswordScreenView::getInstructions() const {
    return localeText(type_->type == Mode::LOGIN_EXISTING ? "password.directions"
                                                          : "addPassword.body");
}

// NONE is the only type without a need for a password: a login, a new account and MUST_ADD all
// wait for one.
bool PasswordScreenView::showSkipButton() const { return type_->type == Mode::NONE; }
void PasswordScreenView::onSkipButtonClick() { goOn(); }

void PasswordScreenView::onSubmitClick(const std::string& password) {
    // A known password goes off as typed. The length rule below is for new ones and must not keep
    // out a player whose password is shorter.
    if (type_->type == Mode::LOGIN_EXISTING) {
        return login_->submitAuthByPassword(password, untilAnswered());
    }
    // With beta set, the length isn't tested at all. Otherwise a password that is too short brings
    // up a text that names the minimum, which is why the number is passed along.
    const bool isGood = config_->beta || VerifyPassword::longEnough(password);
    if (!check(isGood, "password.invalid", {std::to_string(VerifyPassword::MIN_LENGTH)})) return;
    if (type_->type == Mode::NEW_USER) {
        creating_->addPassword(password, untilAnswered());
    } else {
        // Here the screen moves on itself once the password is accepted. A player sent from the
        // account management screen returns there, as that screen had set itself as the pending
        // state.
        adding_->execute(password, untilAnswered([this] { goOn(); }));
    }
}

}  // namespace quill
