#include "views/screens/StandInScreen.h"

#include "controller/bus/MenuEvent.h"
#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "controller/view/ViewController.h"
#include "controller/window/DialogPopupController.h"
#include "controller/window/WindowEvent.h"
#include "core/cms/loading/CMSSwitcher.h"
#include "core/user/User.h"
#include "core/user/auth/Auth.h"
#include "core/user/auth/RequestLoginToken.h"
#include "framework/app/localConfig/AppVersionModel.h"
#include "ui/button/BitmapTextButton.h"

namespace client {

INJECTABLE(SplashScreen)
INJECTABLE(StartScreenView)
INJECTABLE(GameView)
INJECTABLE(StoreMainView)
INJECTABLE(MyCardsCombinedView)
INJECTABLE(DraftMainScreenV2)
INJECTABLE(LoginScreenView)
INJECTABLE(EmailScreenView)
INJECTABLE(PasswordScreenView)
INJECTABLE(AccountManagementScreen)
INJECTABLE(OpenPacksScreen)
INJECTABLE(NewGameMultiplayerView)

namespace {

constexpr const char* GROUND = "background/qm_login_bg.jpg";
constexpr const char* STATES[] = {
    States::SPLASH_SCREEN,
    States::START_SCREEN,
    States::GAME,
    States::STORE_MAIN,
    States::MY_CARDS,
    States::DRAFT_MAIN,
    States::LOGIN_SCREEN,
    States::ACCOUNT_EMAIL_SCREEN,
    States::PASSWORD_SCREEN,
    States::ACCOUNT_MANAGEMENT,
    States::OPEN_PACKS,
    States::NEW_GAME_MULTIPLAYER,
};

}  // namespace

StandInScreen::StandInScreen(std::string title) : title_(std::move(title)) {}

void StandInScreen::init() { preloadImage(GROUND); }

void StandInScreen::compose() {
    addBackground(GROUND);
    centre(addText(title_, 0, -235, {.size = 60}));
    addWays();
    centre(addText("Build " + version_->get(), 0, 285, {.size = 20}));
}

void StandInScreen::addWays() {
    constexpr int COLUMNS = 4;
    constexpr double WIDTH = 215;
    constexpr double HEIGHT = 95;
    constexpr double LEFT = -2 * WIDTH + 20;
    constexpr double TOP = -HEIGHT - 30;
    constexpr double BOTTOM = TOP + 3 * HEIGHT;
    int place = 0;
    for (const char* state : STATES) {
        addButton("sendMessageButton", state, LEFT + place % COLUMNS * WIDTH,
                  TOP + place / COLUMNS * HEIGHT, {.sound = ClickSounds::NAVIGATE},
                  [this, state] { send(StateEvent::SWITCH_STATE, {state}); });
        ++place;
    }
    addButton("backButton", "Back", LEFT, BOTTOM, {.sound = ClickSounds::NAVIGATE},
              [this] { send(MenuEvent::BACK); });
    addButton("dailyDealButton", "Ask", LEFT + 2 * WIDTH, BOTTOM, [this] { askForLock(); });
    addButton("dailyDealButton", "Ask and tell", LEFT + 3 * WIDTH, BOTTOM, [this] {
        askForLock();
        dialogs_->basicWithTitle("A goose!", "It has come between you and the question.");
    });
}

void StandInScreen::askForLock() {
    const auto question = dialogs_->confirm("Shall the screen be locked for two seconds?");
    question->events().listen(WindowResult::CONFIRMED, life(), [this] { lockForAMoment(); });
}

void StandInScreen::lockForAMoment() {
    beginLoadingForThis();
    after(2, [this] { endLoadingForThis(); });
}

void SplashScreen::compose() {
    viewControl_->resetLocks();
    StandInScreen::compose();
    isNewPlayer_ = !user_->hasId();
    if (isNewPlayer_) createAccount();
}

void SplashScreen::createAccount() {
    auth_->saveLoginMethod(Auth::AUTOMATIC);
    login_->createNewAutomatic(true, [&content = *content_](LoginResult result) {
        // Read ahead, for the first match.
        if (result == LoginResult::SUCCESS) content.loadLatestOrFail([](const auto&) {}, true);
    });
}

}  // namespace client
