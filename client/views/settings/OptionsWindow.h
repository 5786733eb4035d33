#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class AdminLoginStrategy;
class AppVersionModel;
class Auth;
struct AuthenticationTypeModel;
struct BuildSettings;
class Config;
class DoLogin;
class ManageAccount;
class NotificationsModel;
class PlatformConstants;
class ScenarioCompletedModel;
class SoundSettings;
class TutorialProgress;
class UpdateFullScreenMode;
class User;
class UserLevelModel;
struct UserLoginPendingState;
class UserSettings;
class UserSettingsLoader;
class WindowController;

/// How the game sounds and looks, and the way to the account. In a match the account has to wait.
class OptionsWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    struct Row {
        const char* name;
        bool isOn;
        std::string value;
        void (OptionsWindow::*toggle)();
    };

    void addSliders();
    std::vector<Row> rows() const;
    void drawRows();
    void toggleNotifications();
    void toggleFullScreen();
    void toggleUnitFeedback();

    void addAccount();
    void refreshAccount();
    bool isDeviceAccount() const;
    bool mayLogOut() const;
    /// A button of the account with its one action, which a match forbids.
    void offer(BitmapTextButton& button, const char* textKey, void (OptionsWindow::*action)(),
               const char* sound = ClickSounds::NAVIGATE);
    void logOut();
    void logIn();
    void makeAccount();
    void manageAccount();
    void enterCode();

    void addHelp();
    void help();
    /// The next screen takes this window's place.
    void closeWhenDisplayed();

    Inject<AdminLoginStrategy> administrators_;
    Inject<AppVersionModel> version_;
    Inject<Auth> auth_;
    Inject<AuthenticationTypeModel> type_;
    Inject<BuildSettings> build_;
    Inject<Config> config_;
    Inject<DoLogin> login_;
    Inject<ManageAccount> account_;
    Inject<NotificationsModel> notifications_;
    Inject<PlatformConstants> platform_;
    Inject<ScenarioCompletedModel> scenarios_;
    Inject<SoundSettings> volumes_;
    Inject<TutorialProgress> lessons_;
    Inject<UpdateFullScreenMode> fullScreen_;
    Inject<User> user_;
    Inject<UserLevelModel> level_;
    Inject<UserLoginPendingState> pending_;
    Inject<UserSettings> settings_;
    Inject<UserSettingsLoader> settingsLoader_;
    Inject<WindowController> windows_;
    std::shared_ptr<Group> page_;
    std::shared_ptr<Group> rows_;
    std::shared_ptr<platform::Text> name_;
    std::shared_ptr<BitmapTextButton> first_;
    std::shared_ptr<BitmapTextButton> second_;
};

}  // namespace quill
