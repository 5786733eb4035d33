#include "client/views/screens/StandInScreen.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowEvent.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/ui/button/BitmapTextButton.h"

namespace quill {

INJECTABLE(DraftMainScreenV2)

namespace {

constexpr const char* GROUND = "background/qm_login_bg.jpg";
constexpr struct {
    const char* state;
    const char* label;
} WAYS[] = {
    {States::SPLASH_SCREEN, "Welcome"},
    {States::START_SCREEN, "Start"},
    {States::GAME, "Match"},
    {States::STORE_MAIN, "Store"},
    {States::MY_CARDS, "My Cards"},
    {States::DRAFT_MAIN, "Draft"},
    {States::LOGIN_SCREEN, "Log In"},
    {States::ACCOUNT_EMAIL_SCREEN, "New Player"},
    {States::PASSWORD_SCREEN, "Password"},
    {States::ACCOUNT_MANAGEMENT, "Account"},
    {States::OPEN_PACKS, "Packs"},
    {States::NEW_GAME_MULTIPLAYER, "Battle"},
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
    for (const auto& way : WAYS) {
        addButton("confirmWindowConfirm", way.label, LEFT + place % COLUMNS * WIDTH,
                  TOP + place / COLUMNS * HEIGHT, {.sound = ClickSounds::NAVIGATE},
                  [this, &way] { send(StateEvent::SWITCH_STATE, {way.state}); });
        ++place;
    }
    addButton("backButton", "Back", LEFT, BOTTOM, {.sound = ClickSounds::NAVIGATE},
              [this] { send(MenuEvent::BACK); });
    addButton("dailyDealButton", "Ask", LEFT + 2 * WIDTH, BOTTOM, [this] { askForLock(); });
    addButton("dailyDealButton", "Ask Twice", LEFT + 3 * WIDTH, BOTTOM, [this] {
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

}  // namespace quill
