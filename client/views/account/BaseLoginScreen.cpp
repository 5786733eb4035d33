/*
 * Lays out one text field with its submit button and leaves the words, the checks and the skip
 * button to derived classes. Enter and the button both pass through submit(), which hands the text
 * to onSubmitClick(). From there a derived class can report faults with check(), wait for an
 * account step with untilAnswered(), and leave with switchState() or goOn().
 */
#include "client/views/account/BaseLoginScreen.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/ui/Group.h"
#include "client/ui/TextField.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/button/ButtonLoadingController.h"

namespace quill {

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

// Call it when the step is sent: the wheel starts at once, and only the returned function stops
// it.
std::function<void(bool)> BaseLoginScreen::untilAnswered(std::function<void()> next) {
    loading_->beginButtonLoad(submitButton_.get());
    if (next) next = life().guard(std::move(next));
    // Holds the button itself, so it can still be reset if the screen has gone by then.
    return [&loading = *loading_, button = submitButton_, next](bool accepted) {
        loading.endButtonLoad(button.get());
        if (accepted && next) next();
    };
}

bool BaseLoginScreen::check(bool isGood, const char* reasonKey,
                            const std::vector<std::string>& values) {
    if (!isGood) dialogs_->basic(localeText(reasonKey, values));
    return isGood;
}

void BaseLoginScreen::switchState(const std::string& state) {
    send(StateEvent::SWITCH_STATE, {state});
}

void BaseLoginScreen::goOn() {
    // An empty pending state means that the player wasn't on the way anywhere.
    const std::string& pending = pending_->pendingState;
    switchState(pending.empty() ? States::START_SCREEN : pending);
}

}  // namespace quill
