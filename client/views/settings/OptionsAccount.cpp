#include "client/views/settings/OptionsAccount.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationEvent.h"
#include "client/core/account/ManageAccount.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/settings/OptionsWindow.h"

namespace quill {

class PromoCodeWindow;

INJECTABLE(OptionsAccount)

namespace {

constexpr platform::Point PORTRAIT{699, 247};

}  // namespace

void OptionsAccount::postConstruct() {
    name_ = addLabel({}, PORTRAIT.x, PORTRAIT.y, {.size = 25});
    if (level_->playerLevel() >= 1 || level_->playerExp() > 0) {
        addLabel(localeText("level.title", {std::to_string(level_->playerLevel())}), PORTRAIT.x,
                 PORTRAIT.y + 27, {.size = 22});
    }
    const auto add = [this](int place) {
        return addButton("optionsButtonOff", {}, 587, 286 + 84 * place,
                         {.size = 24, .sound = ClickSounds::NONE}, {});
    };
    first_ = add(0);
    second_ = add(1);
    if (platform_->isPC()) third_ = add(2);
    refresh();
    pending_->pendingState.clear();
    listen(UserEvent::CHANGED, &OptionsAccount::refresh);
    listen(StateEvent::DISPLAYED, &OptionsAccount::refresh);  // a match may be over now
}

void OptionsAccount::refresh() {
    const std::string name = user_->userName();
    name_->setText(!name.empty()              ? name
                   : user_->isDeviceAccount() ? localeText("account.automatic")
                                              : std::string());
    if ((user_->isDeviceAccount() && name.empty()) || user_->hasId()) {
        offer(*first_, "account.logout", &OptionsAccount::logOut);
        if (!mayLogOut()) first_->showAsDisabled();
    } else {
        offer(*first_, "account.login", &OptionsAccount::logIn);
    }
    if (user_->hasId()) {
        offer(*second_, "options.account_management", &OptionsAccount::manageAccount);
    } else {
        offer(*second_, "account.new", &OptionsAccount::makeAccount);
    }
    if (!third_) return;
    offer(*third_, "promoCode.button", &OptionsAccount::enterCode, ClickSounds::CONFIRM);
}

void OptionsAccount::offer(BitmapTextButton& button, const char* textKey,
                           void (OptionsAccount::*action)(), const char* sound) {
    button.setText(localeText(textKey));
    button.clearClickCallbacks();
    button.addClickCallback([this, action, sound] {
        if (states_->inGame()) {
            sound_->playSound(SoundKey::DEAD_BUTTON);
            dialogs_->basic(localeText("dialog.notAllowedInGame"));
        } else {
            sound_->playSound(sound);
            (this->*action)();
        }
    });
    states_->inGame() ? button.showAsDisabled() : button.showAsEnabled();
}

bool OptionsAccount::mayLogOut() const {
    return account_->mayLogOut(lessons_->isFirstMatchComplete());
}

void OptionsAccount::logOut() {
    if (!mayLogOut()) {
        dialogs_->basic(localeText("dialog.mustSecure"));
        return;
    }
    window_.close();
    send(AuthenticationEvent::FORCE_LOGOUT);
}

void OptionsAccount::logIn() {
    window_.closeWhenDisplayed();
    account_->logIn(states_->state());
}

void OptionsAccount::makeAccount() {
    window_.closeWhenDisplayed();
    account_->create(states_->state());
}

void OptionsAccount::manageAccount() {
    if (account_->willDisplay()) window_.closeWhenDisplayed();
    account_->execute();
}

void OptionsAccount::enterCode() { windows_->showWindow<PromoCodeWindow>(); }

}  // namespace quill
