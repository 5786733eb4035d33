#pragma once

#include "client/ui/Panel.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class AdminLoginStrategy;
class AppVersionModel;
class BetaAllowedModel;
struct BuildSettings;
class Config;
class NotificationsModel;
class PlatformConstants;
class ServerEnvironment;
class SoundSettings;
class UpdateFullScreenMode;
class User;
class UserSettings;
class UserSettingsLoader;
class WindowController;

/// The way to help, where the game has a web site.
class OptionsHelp : public Panel {
public:
    void postConstruct();

private:
    void open();

    Inject<AdminLoginStrategy> administrators_;
    Inject<AppVersionModel> version_;
    Inject<BuildSettings> build_;
    Inject<Config> config_;
    Inject<PlatformConstants> platform_;
    Inject<User> user_;
};

/// How the game sounds and looks, beside it the account, and the way to help.
class OptionsWindow : public SpecialPopupView {
public:
    using SpecialPopupView::close;
    /// The next screen takes this window's place.
    void closeWhenDisplayed();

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
    /// The game ends for that.
    void changeServers();

    Inject<BetaAllowedModel> beta_;
    Inject<NotificationsModel> notifications_;
    Inject<PlatformConstants> platform_;
    Inject<ServerEnvironment> servers_;
    Inject<SoundSettings> volumes_;
    Inject<UpdateFullScreenMode> fullScreen_;
    Inject<UserSettings> settings_;
    Inject<UserSettingsLoader> settingsLoader_;
    Inject<WindowController> windows_;
    std::shared_ptr<Group> page_;
    std::shared_ptr<Group> rows_;
};

}  // namespace quill
