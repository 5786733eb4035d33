#pragma once

#include <string>

#include "client/core/servers/SplashConnection.h"
#include "client/views/ViewComponent.h"

namespace quill {

class AppVersionModel;
class Auth;
class CMSSwitcher;
struct DownloadProgress;
struct DownloadResult;
class NewGameSettingsModel;
class RequestLoginToken;
class StartGameDataLoader;
class StartMatchModel;
class User;
class WindowController;

/// Stands in for a screen that isn't built yet: its name, the build number, a way to all others,
/// and the common dialogs to look at.
class StandInScreen : public ViewComponent {
protected:
    explicit StandInScreen(std::string title);
    void init() override;
    void compose() override;

private:
    void addWays();
    void askForLock();
    void lockForAMoment();

    Inject<AppVersionModel> version_;
    std::string title_;
};

class SplashScreen : public StandInScreen, public SplashConnection {
public:
    SplashScreen() : StandInScreen("Welcome") {}

    bool startNux() const override { return isNewPlayer_; }
    bool needConnection() const override { return isLoading_; }

protected:
    /// Nobody who held the screen locked goes on after a return to this screen. A new player gets
    /// an account without being asked.
    void compose() override;

private:
    void createAccount();
    void goOn();
    void loadSession();

    Inject<Auth> auth_;
    Inject<CMSSwitcher> content_;
    Inject<RequestLoginToken> login_;
    Inject<StartGameDataLoader> session_;
    Inject<User> user_;
    bool isNewPlayer_ = false;
    bool isLoading_ = false;
};

class StoreMainView : public StandInScreen {
public:
    StoreMainView() : StandInScreen("Store") {}
};
class DraftMainScreenV2 : public StandInScreen {
public:
    DraftMainScreenV2() : StandInScreen("Draft") {}
};

}  // namespace quill
