#include "views/screens/StandInScreen.h"

#include <algorithm>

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
#include "framework/display/UIScaling.h"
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

StandInScreen::StandInScreen(std::string title) : title_(std::move(title)) { requireImage(GROUND); }

void StandInScreen::compose() {
    if (const auto ground = addImage(GROUND, 0, 0)) {
        const auto& screen = scaling_->screen();
        const auto size = ground->contentBounds();
        ground->setScale(std::max(screen.width / scaling_->scaleX() / size.width,
                                  screen.height / scaling_->scaleY() / size.height));
    }
    addText(title_, 0, -235, 60);
    addText("Build " + version_->get(), 0, 285, 20);
    addWays();
}

void StandInScreen::addWays() {
    constexpr int COLUMNS = 4;
    constexpr double WIDTH = 215;
    constexpr double HEIGHT = 95;
    int place = 0;
    for (const char* state : STATES) {
        const double x = (place % COLUMNS - (COLUMNS - 1) / 2.0) * WIDTH;
        const double y = (place / COLUMNS - 1) * HEIGHT;
        addButton("qm_sendMessageButton", state, x, y,
                  [this, state] { send(StateEvent::SWITCH_STATE, {state}); });
        ++place;
    }
    addButton("qm_backButton", "Back", -WIDTH * 1.5, 2 * HEIGHT, [this] { send(MenuEvent::BACK); });
    addButton("qm_questBuyButton", "Ask", WIDTH * 0.5, 2 * HEIGHT, [this] { askForLock(); });
    addButton("qm_questBuyButton", "Ask and tell", WIDTH * 1.5, 2 * HEIGHT, [this] {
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
