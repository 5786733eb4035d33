/*
 * Two popups stand between a player and a usable account. The first either hands over to the login
 * or creates an automatic account, and its answers run through onAccount(), which ends the loading
 * state and starts the first match on success. The second takes a name, checks it locally and then
 * sends it off, or lets the player go on without one. Both record their progress as steps in
 * NuxModel, and the second also depends on the shared account type and pending state.
 */
#include "client/controller/AnswerWait.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/account/AccountSteps.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/DoLogin.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/framework/sound/SoundKey.h"
#include "client/ui/Group.h"
#include "client/ui/TextField.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/popups/SpecialPopupView.h"
#include "platform/text/TextInput.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "wire/VerifyInput.h"

namespace quill {

enum class LoginResult;

/// Asks whether the player is new. It is opened with `doNux` for the very first start.
class AccountRequiredWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;
    void loaded() override;

private:
    // Creates an account without asking for a name or password. The loading state it begins is
    // ended by onAccount(), so each way on from there has to lead through that method.
    void beginAsNewPlayer();
    void onAccount(LoginResult result);

    Inject<Auth> auth_;
    Inject<DoLogin> login_;
    Inject<NuxModel> nux_;
    Inject<RequestLoginToken> accounts_;
    Inject<User> user_;
};

/// Asks a player without a name for one.
class EnterUserNameWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    // Decides whether the button on the left cancels or skips.
    bool isRequired() const;
    void addButtons(Group& page);
    void submit();
    void skip();

    Inject<AddUsername> adding_;
    Inject<AnswerWait> wait_;
    Inject<AuthenticationTypeModel> type_;
    Inject<NuxModel> nux_;
    Inject<UserLoginPendingState> pending_;
    std::shared_ptr<TextField> field_;
};

INJECTABLE(AccountRequiredWindow)
INJECTABLE(EnterUserNameWindow)

void AccountRequiredWindow::init() {
    preloadSheet("ui-options");
    preloadBackground("background/qm_player_select_popup.png");
}

void AccountRequiredWindow::compose() {
    SpecialPopupView::compose();
    const auto page = addPage();
    page->addLabel(localeText("accountRequired.title"), 470, 58, {.size = 36});
    page->addLabel(localeText("accountRequired.new.title"), 312, 371, {.size = 30});
    page->addLabel(localeText("accountRequired.new.body.tutorial"), 312, 405,
                   {.size = 22, .width = 520});
    page->addButton("newPlayerButton", localeText("accountRequired.new.button.tutorial"), 157, 416,
                    {.size = 44, .sound = SoundKey::CLICK_SPLASH}, [this] { beginAsNewPlayer(); });
    page->addLabel(localeText("accountRequired.login.title"), 757, 371, {.size = 26, .width = 290});
    page->addLabel(localeText("accountRequired.login.body"), 757, 405, {.size = 20, .width = 290});
    page->addButton("existingPlayerButton", localeText("accountRequired.login.button"), 672, 440,
                    [this] { login_->execute(); });
}

void AccountRequiredWindow::loaded() { nux_->complete("AccountScreenShown"); }

void AccountRequiredWindow::beginAsNewPlayer() {
    // Read once, because the option decides two things: whether the step is recorded, and whether
    // an account that exists already may be used as it is.
    const bool isFirstStart = hasOption("doNux");
    // Recorded before the loading check, so the step counts even when that check stops the method.
    if (isFirstStart) nux_->complete("AccountNewPlayer");
    if (!beginLoadingForThis()) return;
    // The splash screen may have made the account already.
    if (isFirstStart && user_->hasId()) return onAccount(LoginResult::SUCCESS);
    // The login method is saved before the request goes out, not when its answer comes.
    auth_->saveLoginMethod(Auth::AUTOMATIC);
    // The answer calls into this window through a captured pointer, so it is tied to the window's
    // life().
    accounts_->createNewAutomatic(false,
                                  life().guard([this](LoginResult result) { onAccount(result); }));
}

// Takes the result of a request as well as the SUCCESS that beginAsNewPlayer() passes in directly.
// Loading ends first, so that it is over for failures too.
void AccountRequiredWindow::onAccount(LoginResult result) {
    endLoadingForThis();
    // When the request failed, the player was told why.
    if (result == LoginResult::DISCONNECT) return;
    // SAVE_ERROR has a text of its own; whatever else is neither SUCCESS nor DISCONNECT gets the
    // general one. The window isn't closed here, and the first match doesn't start.
    if (result != LoginResult::SUCCESS) {
        dialogs_->basic(localeText(result == LoginResult::SAVE_ERROR ? "error.saveUserId"
                                                                     : "dialog.nux.accountError"));
        return;
    }
    // Both steps are completed before the event goes out, so that the first match begins with them
    // already passed on.
    for (const char* step : {NuxModel::FIRST_MATCH, NuxModel::LESSONS_BEGUN}) nux_->complete(step);
    send(NuxEvent::START_FIRST_MATCH);
}

void EnterUserNameWindow::init() {
    nux_->complete("Track_ShowNamePrompt");
    preloadSheet("ui-options");
    preloadBackground("background/qm_credits_popup.png");
}

bool EnterUserNameWindow::isRequired() const {
    return type_->type == AuthenticationTypeModel::MUST_ADD;
}

void EnterUserNameWindow::compose() {
    SpecialPopupView::compose();
    const auto page = addPage();
    page->addLabel(localeText("nameRequired.title"), 450, 62, {.size = 40});
    // Enter in the field and the confirm button run the same submit(), so the checks hold for
    // both.
    field_ = page->addEntry(215, 149, [this] { submit(); });
    field_->input().setMaxChars(VerifyName::MAX_LENGTH);
    // The blank is allowed, as names may have one in the middle; submit() trims those at the ends.
    field_->input().setRestrict("A-Za-z0-9 ");
    // Or "Müller" would march as "Mller".
    field_->input().events().listen(platform::TextInput::REFUSED, life(),
                                    [this] { dialogs_->basic(localeText("username.invalid")); });
    keepTyped(field_);
    page->addLabel(localeText("nameRequired.body"), 450, 284, {.color = Letters::BROWN});
    addButtons(*page);
}

void EnterUserNameWindow::addButtons(Group& page) {
    constexpr double LEFT = 283, RIGHT = 465, Y = 330;
    page.addButton("confirmWindowConfirm", localeText("login.name.enter"), RIGHT, Y,
                   {.sound = ClickSounds::NAVIGATE}, [this] { submit(); });
    // MUST_ADD offers only a way to close the window, without following the pending state.
    // Otherwise the same place holds the skip button, which does follow it.
    if (isRequired()) {
        page.addButton("confirmWindowCancel", localeText("common.cancel"), LEFT, Y,
                       {.sound = ClickSounds::NONE}, [this] { closeFromButton(); });
        return;
    }
    page.addButton("confirmWindowSkip", localeText("login.name.skip"), LEFT, Y,
                   {.sound = ClickSounds::NAVIGATE}, [this] { skip(); });
}

// Trims first, so that blanks at the ends don't count towards the length. Length is tested before
// characters: a name that fails both is reported as too short, and one dialog is shown at most.
void EnterUserNameWindow::submit() {
    const std::string name = VerifyName::trimmed(field_->text());
    const char* const fault = !VerifyName::longEnough(name)                ? "username.tooShort"
                              : !VerifyName::validUsernameCharacters(name) ? "username.invalid"
                                                                           : nullptr;
    if (fault) {
        dialogs_->basic(localeText(fault));
        return;
    }
    // While the view is locked, the press is dropped. A faulty name has been explained by then,
    // locked or not.
    if (viewControl_->isLocked()) return;
    wait_->begin();
    // It closes this window when it has succeeded.
    adding_->execute(name, [&nux = *nux_, &wait = *wait_](bool accepted) {
        // The callback holds the two services and not `this`, because the window may be closed by
        // now. The wait ends for a refused name as well; only an accepted one completes the step.
        wait.end();
        if (accepted) nux.complete("Track_NameComplete");
    });
}

void EnterUserNameWindow::skip() {
    // Takes the pending state and clears it in one go, so that it can't be followed a second time.
    // With none set, the window just closes.
    const std::string state = std::exchange(pending_->pendingState, {});
    if (!state.empty()) send(StateEvent::SWITCH_STATE, {state});
    close();
}

}  // namespace quill
