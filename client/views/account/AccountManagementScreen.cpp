/*
 * Shows two columns, one for the e-mail address and one for the password, each with a status line
 * and a button. compose() builds them once, and refresh() rewrites their changing parts then and
 * after each user event that init() listens to. A button either switches to the screen that asks
 * for the missing item or opens the web page for a new password.
 */
#include "client/controller/MenuEvent.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "client/ui/Group.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/ViewComponent.h"

namespace quill {

/// Shows by what the player can get the account back, and leads to what is missing.
class AccountManagementScreen : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    // The two parts of a column that refresh() rewrites; the box and the title stay as they were
    // built.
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

INJECTABLE(AccountManagementScreen)

namespace {

constexpr const char* GROUND = "background/qm_login_bg_ios.jpg";
constexpr double PAGE_WIDTH = 280;
constexpr double PAGE_HEIGHT = 236;

}  // namespace

void AccountManagementScreen::init() {
    preloadImage(GROUND);
    preloadSheet("ui-options");
    preloadSheet("ui-newgame-live");
    listen(UserEvent::CHANGED, &AccountManagementScreen::refresh);
    listen(UserEvent::READY, &AccountManagementScreen::refresh);
}

void AccountManagementScreen::compose() {
    addBackground(GROUND);
    addWayBack([this] { send(MenuEvent::BACK); });
    addLabel(localeText("account.title"), 0, -217, {.size = 40});
    addLabel(localeText("account.loggedInName", {user_->userName()}), 0, -174);
    // A page is 280 wide, so this one spans -290 to -10 and the next 10 to 290, which centres the
    // pair on 0 with a gap of 20.
    email_ = addColumn(-290, "account.email.title", [this] { add(States::ACCOUNT_EMAIL_SCREEN); });
    email_.button->setText(localeText("account.email.button"));
    password_ = addColumn(10, "account.password.title", [this] { changePassword(); });
    refresh();
}

AccountManagementScreen::Column AccountManagementScreen::addColumn(double x, const char* titleKey,
                                                                   std::function<void()> click) {
    const auto page = addGroup(x, -144);
    page->addBox("newGameFriendsListBg_live", 0, 0, PAGE_WIDTH, PAGE_HEIGHT, 25);
    page->addLabel(localeText(titleKey), PAGE_WIDTH / 2, 40, {.size = 30});
    const auto status =
        page->addText({}, 25, 84, {.size = 22, .color = Letters::BROWN, .width = PAGE_WIDTH - 50});
    const auto button = page->addButton("optionsButtonOff", {}, 25, 140,
                                        {.size = 24, .sound = ClickSounds::NAVIGATE}, click);
    return {status, button};
}

void AccountManagementScreen::refresh() {
    // A user event can come before compose() has built the columns. The password column is
    // assigned last, so once its button exists, the e-mail column does too.
    if (!password_.button) return;
    const std::string email = auth_->getEmail();
    email_.status->setText(
        localeText(email.empty() ? "account.email.body.off" : "account.email.body.on", {email}));
    email_.button->setVisible(email.empty());
    // Either sign of a password is enough. changePassword() makes the same test, so the button
    // does what its text says.
    const bool hasPassword = !auth_->getPassword().empty() || auth_->getHasAuthPw();
    password_.status->setText(
        localeText(hasPassword ? "account.password.body.on" : "account.password.body.off"));
    password_.button->setText(
        localeText(hasPassword ? "options.resetPass" : "account.password.add"));
    // A new one comes by mail, from the game's web site.
    password_.button->setVisible(!hasPassword || (!email.empty() && !settings_->webSite.empty()));
}

void AccountManagementScreen::changePassword() {
    if (auth_->getPassword().empty() && !auth_->getHasAuthPw()) return add(States::PASSWORD_SCREEN);
    send(ExternalURLEvent::OPEN, {settings_->webSite + "/v2/account/recover.php"});
}

// The asking screens read both values, so they are set before the switch. MUST_ADD takes away
// their skip button, and pendingState brings the player back: after PASSWORD_SCREEN has been
// accepted, goOn() there finds ACCOUNT_MANAGEMENT and returns here.
void AccountManagementScreen::add(const char* state) {
    pending_->pendingState = States::ACCOUNT_MANAGEMENT;
    type_->type = AuthenticationTypeModel::MUST_ADD;
    send(StateEvent::SWITCH_STATE, {state});
}

}  // namespace quill
