#include <fmt/format.h>

#include <memory>
#include <string>

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/account/DoLogin.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/loading/DLCManager.h"
#include "client/core/matchmaking/StartMatchEvent.h"
#include "client/core/session/SplashConnection.h"
#include "client/core/session/StartGameDataLoader.h"
#include "client/framework/assets/AssetFiles.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/config/Config.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/views/ViewComponent.h"
#include "platform/data/Random.h"
#include "platform/files/Files.h"
#include "platform/tween/NextFrame.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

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
    bool hasGoneOn();
    std::string pickGround() const;
    void begin();
    void createAccount();

    void onWindow();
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

INJECTABLE(SplashScreen)

namespace {

constexpr const char* FIRST_GROUND = "background/splash/qm_splash_wa_14.jpg";
constexpr double BETWEEN_TRIES = 5;  // seconds
constexpr double LONGEST_SILENCE = 8;

}  // namespace

void SplashScreen::init() {
    // Also who has seen no more than this page, though it has made them an account.
    const bool isUnknown = !user_->hasId() || auth_->getLoginMethod() == Auth::AUTOMATIC;
    isNewPlayer_ = isUnknown && !hasGoneOn();
    // Full screen loads the title anew, too.
    isReturn_ = !states_->state().empty() && states_->state() != States::SPLASH_SCREEN;
    ground_ = pickGround();
    preloadIfThere(ground_);
    listen(StateEvent::SWITCH_STATE, &SplashScreen::onSwitch);
    listen(StateEvent::CANCELLED, &SplashScreen::onCancelled);
    listen(SocketEvent::DATA_FAILURE, &SplashScreen::onCancelled);
    listen(DLCManager::PROGRESS, &SplashScreen::onProgress);
    listen(DLCManager::COMPLETE, &SplashScreen::onDownloaded);
    listen(WindowEvent::WAS_SHOWN, &SplashScreen::onWindow);
    listen(WindowEvent::WAS_HIDDEN, &SplashScreen::onWindow);
}

/// Whether anybody has been further than this page. One trace of it is enough: disks spoil some.
bool SplashScreen::hasGoneOn() {
    return nux_->isComplete(NuxModel::FIRST_MATCH) || nux_->isComplete(NuxModel::LESSONS_BEGUN) ||
           !user_->userName().empty();
}

std::string SplashScreen::pickGround() const {
    const auto pictures = assets_->packaged().list("img/background/splash");
    if (isNewPlayer_ || pictures.empty()) return FIRST_GROUND;
    return "background/splash/" + pictures[random_->below(pictures.size())];
}

void SplashScreen::compose() {
    addBackground(ground_);
    const auto corner = addDocked(Dock::BOTTOM_RIGHT);
    const auto version = corner->addText(
        localeText("splash.buildNumber", {version_->get() + (build_->beta ? "b" : "")}), -10, -5,
        {.size = 18});
    setDockPivot(*version, Dock::BOTTOM_RIGHT);
    status_ = addDocked(Dock::BOTTOM_CENTER)->addLabel({}, 0, -66, {.size = 30});
    // Nobody who held the screen locked goes on after a return here, nor who looked for a match.
    viewControl_->resetLocks();
    if (isReturn_) send(StartMatchEvent::CANCEL_WAITING);
    events().listen(TAP, life(), this, &SplashScreen::onTapped);
    begin();
}

void SplashScreen::begin() {
    if (isNewPlayer_) {
        showPrompt();
        nux_->complete("StartNuxPrompt");
        if (!user_->hasId()) createAccount();
    } else if (!files_->isComplete()) {
        files_->downloadMissingDLC();
    } else if (isReturn_ && user_->hasId()) {
        // All may be there already, and no other screen can follow before this one is shown.
        after(platform::NEXT_FRAME, &SplashScreen::loadSession);
    } else {
        showPrompt();
    }
}

/// The first lesson needs an account, and nobody should wait for it.
void SplashScreen::createAccount() {
    auth_->saveLoginMethod(Auth::AUTOMATIC);
    accounts_->createNewAutomatic(true, [&content = *content_](LoginResult result) {
        // Read ahead, for the first match.
        if (result == LoginResult::SUCCESS) content.loadLatestOrFail([](const auto&) {}, true);
    });
}

/// Half of the words would peep out below the one that welcomes players.
void SplashScreen::onWindow() {
    if (status_) status_->setVisible(!windows_->isShown(Windows::ACCOUNT_REQUIRED));
}

void SplashScreen::stopTexts() {
    endDots();
    tweener_->stop(*status_);
    status_->setScale(1);
}

void SplashScreen::showPrompt() {
    constexpr double LARGE = 1.2;
    stopTexts();
    status_->setText(
        localeText(platform_->isPC() ? "loggedOut.startGame.pc" : "loggedOut.startGame"));
    tweener_->to(status_, 0.5, {{platform::SCALE_X, LARGE}, {platform::SCALE_Y, LARGE}},
                 {.legs = platform::TweenOptions::ENDLESS});
    canGoOn_ = true;
}

void SplashScreen::beginDots() {
    stopTexts();
    sayWithDots(localeText("loading"), [this](const std::string& text) { status_->setText(text); });
}

void SplashScreen::onProgress(const DownloadProgress& progress) {
    if (!status_ || isNewPlayer_) return;  // who has begun to play needn't know
    stopTexts();
    status_->setText(localeText("mainDownload", {fmt::format("{:.2f}", 100 * progress.percent)}));
}

void SplashScreen::onDownloaded(const DownloadResult& end) {
    if (!status_ || isNewPlayer_) return;
    showPrompt();
    if (!end.result) {
        dialogs_->basic(localeText("mainDownload.failure"));
    } else {
        onTapped();
    }
}

void SplashScreen::onSwitch(const StateChange& change) {
    if (status_ && change.state != States::SPLASH_SCREEN) beginDots();
}

void SplashScreen::onCancelled() {
    if (status_ && !isLoading_ && !isServerGone_) showPrompt();
}

void SplashScreen::onTapped() {
    if (!canGoOn_ || isLoading_) return;
    if (isNewPlayer_) return askForAccount();
    if (user_->hasId()) {
        sound_->playSound(SoundKey::CLICK_SPLASH);
        return loadSession();
    }
    sound_->playSound(SoundKey::UI_BUTTON);
    pending_->pendingState = States::START_SCREEN;
    login_->fromLoggedOut();
}

void SplashScreen::askForAccount() {
    if (!windows_->has(Windows::ACCOUNT_REQUIRED)) return loadSession();
    sound_->playSound(SoundKey::UI_BUTTON);
    windows_->showWindow(Windows::ACCOUNT_REQUIRED, DataMap::with("doNux", true));
}

void SplashScreen::loadSession() {
    if (!isServerGone_) beginDots();
    isLoading_ = true;
    restart(LONGEST_SILENCE, &SplashScreen::tellServerIsGone);
    beginLoadingForThis();
    session_->execute(attempt_.guard([this](bool success) { onSessionLoaded(success); }));
    send(SocketEvent::NEED_CHANGED);
}

void SplashScreen::onSessionLoaded(bool success) {
    endLoadingForThis();
    isLoading_ = false;
    cancel(&SplashScreen::tellServerIsGone);
    if (success) {
        isServerGone_ = false;
        return send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
    }
    dialogs_->hideDialogs();
    tellServerIsGone();
    restart(BETWEEN_TRIES, &SplashScreen::loadSession);
}

void SplashScreen::waitForPlayer() {
    session_->reset();  // the other device may win and buy what this one must know then
    attempt_.renew();
    endLoadingForThis();
    isLoading_ = false;
    isServerGone_ = false;
    cancel(&SplashScreen::tellServerIsGone);
    cancel(&SplashScreen::loadSession);
    showPrompt();
}

/// Or the way to it. That is told here, not in a window.
void SplashScreen::tellServerIsGone() {
    isServerGone_ = true;
    stopTexts();
    status_->setText(localeText("loggedOut.noServer"));
}

}  // namespace quill
