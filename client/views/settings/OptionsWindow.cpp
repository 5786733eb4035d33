#include "client/views/settings/OptionsWindow.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AdminLoginStrategy.h"
#include "client/core/account/User.h"
#include "client/core/notifications/NotificationsEvent.h"
#include "client/core/notifications/NotificationsModel.h"
#include "client/core/settings/UpdateFullScreenMode.h"
#include "client/core/settings/UserSettings.h"
#include "client/core/settings/UserSettingsLoader.h"
#include "client/core/unlocks/BetaAllowedModel.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/config/ServerEnvironment.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "client/framework/sound/SoundSettings.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/ui/Slider.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/settings/OptionsAccount.h"
#include "platform/data/Encoding.h"

namespace quill {

class CreditsWindow;

INJECTABLE(OptionsHelp)
INJECTABLE(OptionsWindow)

namespace {

constexpr double ROW_PITCH = 92;

}  // namespace

void OptionsWindow::init() {
    preloadBackground("background/qm_options_menu.png");
    preloadSheet("ui-options");
    settingsLoader_->preload();
}

void OptionsWindow::compose() {
    SpecialPopupView::compose();
    page_ = addPage();
    page_->addLabel(localeText("options.title"), 450, 68, {.size = 40});
    if (!states_->inGame()) {
        page_->addButton("optionsCredits", localeText("options.credits"), 716, 40,
                         {.size = 22, .sound = ClickSounds::NAVIGATE},
                         [this] { windows_->showWindow<CreditsWindow>(); });
    }
    addSliders();
    rows_ = page_->addGroup();
    drawRows();
    page_->addPart<OptionsAccount>(0, 0, *this);
    page_->addPart<OptionsHelp>(0, 0);
    listen(NotificationsEvent::UPDATE, &OptionsWindow::drawRows);
    listen(LocalizationEvent::LOCALE_CHANGED, &OptionsWindow::drawRows);
    listen(UserSettings::UNIT_FEEDBACK_UPDATE, &OptionsWindow::drawRows);
}

// --- Sound and looks

void OptionsWindow::addSliders() {
    constexpr double TITLE_WIDTH = 130;
    const auto addSlider = [this](const char* title, double y, double volume, auto set) {
        page_->addText(localeText(title), 156 - TITLE_WIDTH, y - 9,
                       {.size = 32, .align = platform::TextAlign::RIGHT, .width = TITLE_WIDTH});
        page_->addPart<Slider>(176, y, volume, set);
    };
    addSlider("options.sound", 115, volumes_->soundFxVolume(),
              [this](double volume) { volumes_->setSoundFxVolume(volume); });
    addSlider("options.music", 179, volumes_->musicVolume(),
              [this](double volume) { volumes_->setMusicVolume(volume); });
}

std::vector<OptionsWindow::Row> OptionsWindow::rows() const {
    const auto onOrOff = [this](bool isOn) {
        return localeText(isOn ? "option.on" : "option.off");
    };
    const bool isGlow = settings_->isUnitFeedback(UserSettings::UNIT_FEEDBACK_GLOW);
    std::vector<Row> rows;
    if (platform_->isPC()) {
        // Nobody sends notifications to a desk.
        rows.push_back({"full_screen", settings_->fullScreen(), onOrOff(settings_->fullScreen()),
                        &OptionsWindow::toggleFullScreen});
    } else {
        rows.push_back({"notifications", notifications_->enabled(),
                        onOrOff(notifications_->enabled()), &OptionsWindow::toggleNotifications});
    }
    rows.push_back(
        {"unit_feedback", false,
         localeText(isGlow ? "option.unitFeedback.glow" : "option.unitFeedback.greyscale"),
         &OptionsWindow::toggleUnitFeedback});
    const bool isTest = servers_->isTest();
    if (platform_->isPC() && !states_->inGame() && (isTest || beta_->allowed())) {
        rows.push_back({"beta", isTest,
                        localeText(isTest ? "option.beta.test" : "option.beta.live"),
                        &OptionsWindow::changeServers});
    }
    return rows;
}

void OptionsWindow::drawRows() {
    constexpr double LABEL_WIDTH = 210;
    rows_->removeChildren(true);
    double y = 224;
    for (const Row& row : rows()) {
        rows_->addText(localeText("option.label." + std::string(row.name)), 254 - LABEL_WIDTH,
                       y + 32,
                       {.size = 20, .align = platform::TextAlign::RIGHT, .width = LABEL_WIDTH});
        rows_->addButton(row.isOn ? "optionsButtonOn" : "optionsButtonOff", row.value, 276, y,
                         {.size = 24}, [this, toggle = row.toggle] { (this->*toggle)(); });
        y += ROW_PITCH;
    }
}

void OptionsWindow::toggleNotifications() { send(MenuEvent::TOGGLE_NOTIFICATIONS); }

void OptionsWindow::toggleFullScreen() {
    settings_->setFullScreenMode(!settings_->fullScreen());
    close();
    fullScreen_->updateFullScreen();
}

void OptionsWindow::toggleUnitFeedback() {
    const bool isGreyscale = settings_->isUnitFeedback(UserSettings::UNIT_FEEDBACK_GREYSCALE);
    settings_->setUnitFeedback(isGreyscale ? UserSettings::UNIT_FEEDBACK_GLOW
                                           : UserSettings::UNIT_FEEDBACK_GREYSCALE);
    // It draws the rows anew, and with them the button that was tapped.
    after(0, [this] { send(UserSettings::UNIT_FEEDBACK_UPDATE); });
}

void OptionsWindow::changeServers() {
    const auto question =
        dialogs_->confirmWithKeys("option.beta.warning", "common.cancel", "common.continue");
    question->events().listen(WindowResult::CONFIRMED, life(), [this] {
        servers_->chooseOther();
        send(MenuEvent::EXIT_APP);
    });
}

void OptionsWindow::closeWhenDisplayed() {
    setTouchable(false);
    listen(StateEvent::DISPLAYED, &OptionsWindow::close);
}

// --- Help

void OptionsHelp::postConstruct() {
    if (build_->webSite.empty()) return;
    if (!platform_->isPC()) {
        addButton("optionsButtonOff", localeText("support.button"), 587, 454,
                  {.size = 24, .sound = ClickSounds::NAVIGATE}, [this] { open(); });
        return;
    }
    onTap(*addLabel(localeText("options.footer"), 271, 519, {.size = 19}), [this] {
        sound_->playSound(ClickSounds::NAVIGATE);
        open();
    });
}

void OptionsHelp::open() {
    if (administrators_->enabled()) return send(StateEvent::SWITCH_STATE, {States::LOGIN_SCREEN});
    send(ExternalURLEvent::OPEN,
         {build_->webSite + "/faq?username=" + platform::encodeUrl(user_->userName()) +
          "&platform=" + config_->platform() + "&v=" + version_->get()});
}

}  // namespace quill
