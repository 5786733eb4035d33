#pragma once

#include <memory>
#include <string>

#include "client/core/servers/SplashConnection.h"
#include "client/views/ViewComponent.h"

namespace platform {
class Random;
}

namespace quill {

class AppVersionModel;
class AssetFiles;
class Auth;
class CMSSwitcher;
class Config;
class DLCManager;
class DoLogin;
struct DownloadProgress;
struct DownloadResult;
class NuxModel;
class PlatformConstants;
class RequestLoginToken;
class StartGameDataLoader;
struct StateChange;
class User;
struct UserLoginPendingState;
class WindowController;

/// The title. It sees to it that all files are there, and a tap leads on: to the start screen, or
/// to an account. Whoever has lost the server waits here until it is back.
class SplashScreen : public ViewComponent, public SplashConnection {
public:
    bool startNux() const override { return isNewPlayer_; }
    bool needConnection() const override { return isLoading_; }
    void waitForPlayer() override;

protected:
    void init() override;
    void compose() override;

private:
    std::string pickGround() const;
    void begin();
    void createAccount();

    void showPrompt();
    void stopTexts();
    void beginDots();

    void onProgress(const DownloadProgress& progress);
    void onDownloaded(const DownloadResult& end);
    void onSwitch(const StateChange& change);
    void onCancelled();
    void onTapped();
    void askForAccount();
    void loadSession();
    void onSessionLoaded(bool success);
    void tellServerIsGone();

    Inject<AppVersionModel> version_;
    Inject<AssetFiles> assets_;
    Inject<Config> build_;
    Inject<Auth> auth_;
    Inject<CMSSwitcher> content_;
    Inject<DLCManager> files_;
    Inject<DoLogin> login_;
    Inject<NuxModel> nux_;
    Inject<PlatformConstants> platform_;
    Inject<RequestLoginToken> accounts_;
    Inject<StartGameDataLoader> session_;
    Inject<User> user_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
    Inject<platform::Random> random_;

    platform::Lifetime attempt_;  // to load the session
    std::string ground_;
    bool isNewPlayer_ = false;
    bool isReturn_ = false;   // the player was in the game already
    bool canGoOn_ = false;    // at a tap
    bool isLoading_ = false;  // the data of an account
    bool isServerGone_ = false;
    std::shared_ptr<platform::Text> status_;
};

}  // namespace quill
