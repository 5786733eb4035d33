#include "client/views/match/HudUpperCorners.h"

#include "client/controller/WindowController.h"
#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/friends/FriendsEvent.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/match/RealtimeTurnTimer.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Popover.h"
#include "client/ui/button/BitmapTextButton.h"
#include "platform/display/Scale.h"
#include "rules/play/turns/SuddenDeath.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

class ConfirmSurrenderView;

INJECTABLE(HudTurnFlag)
INJECTABLE(HudUpperLeftV2)
INJECTABLE(HudUpperRightV2)

namespace {

constexpr double POLE = 37;  // the part of the flag without words
constexpr double CLOTH = 88;
constexpr double MIDDLE = 36;
constexpr double TITLE_SIZE = 18;

constexpr platform::Point MENU{10, 62};
constexpr double MENU_WIDTH = 190, MENU_HEIGHT = 158, MENU_BORDER = 30;

}  // namespace

/// Which side of the screen has the turn.
class TurnDisplayManager {
public:
    /// 1 is the left side, 2 the right one, 0 none.
    int getActiveSide() const;

private:
    Inject<MatchActivity> activity_;
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<MatchLoadingModel> loading_;
    Inject<MatchModel> match_;
};

INJECTABLE(TurnDisplayManager)

int TurnDisplayManager::getActiveSide() const {
    const Match* match = match_->current();
    if (!match || !loading_->loadingMatch().empty() || activity_->isOver()) return 0;
    const std::string turn = match_->currentTurn();
    if (turn == match->player1) return flip_->doFlip() ? 2 : 1;
    if (turn == match->player2) return flip_->doFlip() ? 1 : 2;
    return 0;
}

void HudTurnFlag::postConstruct() {
    const std::string key = side_ == LEFT ? "hudTimerLeft" : "hudTimerRight";
    cloth_ = addGroup();
    const auto flag = cloth_->addImage(flip_->doFlip() ? key + "_flipped" : key);
    const double x = (flag->width() + (side_ == LEFT ? -POLE : POLE)) / 2;
    clock_ = cloth_->addLabel({}, x, MIDDLE, {.size = 22});
    title_ = cloth_->addLabel({}, x, MIDDLE, {.size = TITLE_SIZE, .widest = CLOTH});
    setTouchable(false);
    listen(MatchEvent::LOADING_UPDATE, &HudTurnFlag::update);
    listen(ActionPlaybackEvent::UPDATE, &HudTurnFlag::update);
    listen(TurnEvent::NEW_TURN, &HudTurnFlag::update);
    listen(VictoryEvent::UPDATE, &HudTurnFlag::update);
    listen(MatchEvent::MATCH_UPDATED, &HudTurnFlag::update);
    listen(RealtimeEvent::RESYNC_COMPLETE, &HudTurnFlag::update);
    listen(RealtimeEvent::SHOW_IN_PROGRESS, &HudTurnFlag::update);
    listen(RealtimeEvent::CLOCK, &HudTurnFlag::onClock);
    listen(FriendsEvent::UPDATED, &HudTurnFlag::update);
    update();
}

bool HudTurnFlag::isOpponentAway() const {
    return friends_->isAway(match_->current()->getOpponent(player_->id()));
}

std::string HudTurnFlag::title() const {
    if (side_ == RIGHT && !replay_->isReplay() && isOpponentAway()) {
        return localeText("hud.v2.enemyAway");
    }
    const char* const live = side_ == LEFT ? "hud.v2.yourTurn" : "hud.v2.enemyTurn";
    const char* const replayed = side_ == LEFT ? "hud.replay.p1turn" : "hud.replay.p2turn";
    return localeText(replay_->isReplay() ? replayed : live);
}

void HudTurnFlag::update() {
    const bool wasVisible = visible();
    const bool isComing = side_ == LEFT && activity_->isTurnPassing();
    setVisible(turn_->getActiveSide() == side_ && !match_->waitingForPicks() && !isComing);
    if (!visible()) return;
    if (!wasVisible) slideIn();
    const int seat = flip_->doFlip() ? 3 - side_ : side_;
    const bool hasClock = !replay_->isReplay() && timer_->showTimer(seat);
    clock_->setText(hasClock ? timer_->getTimerDisplay() : "");
    title_->setText(hasClock ? "" : title());
}

// So that one sees the turn pass.
void HudTurnFlag::slideIn() {
    cloth_->setX(side_ == LEFT ? -cloth_->width() : cloth_->width());
    tweener_->to(cloth_, 0.35, {{platform::X, 0}}, {.ease = platform::Ease::CIRCULAR_OUT});
}

/// Another second is gone.
void HudTurnFlag::onClock(bool isTimeLeft) {
    update();
    if (!visible() || !isTimeLeft) return;
    sound_->playSound(SoundKey::TICK);
    tweener_->stop(*clock_);
    clock_->setScale(1);
    tweener_->to(clock_, 0.14, {{platform::SCALE, 1.2}}, {.legs = 2});
}

void HudUpperLeftV2::init() {
    dock(Dock::UPPER_LEFT);
    preloadSheet("ui-hud");
    listen(VictoryEvent::UPDATE, &HudUpperLeftV2::updateLabel);
    listen(ActionPlaybackEvent::UPDATE, &HudUpperLeftV2::updateLabel);
    listen(TurnEvent::NEW_TURN, &HudUpperLeftV2::updateLabel);
    listen(CARD_SELECTION_UPDATE, &HudUpperLeftV2::onCard);
}

void HudUpperLeftV2::compose() {
    if (!match_->current()) return;
    addPart<HudTurnFlag>(0, 90, HudTurnFlag::LEFT);
    addMenu();
    addButton("hudMenuButton", localeText("hud.options"), 19, -4, {.size = 22},
              [this] { menu_->open(); });
    if (replay_->isReplay()) {
        addButton("hudMenuButton", localeText("hud.back"), 119, -4,
                  {.size = 22, .sound = ClickSounds::NONE}, [this] { exit(); });
    }
    updateLabel();
}

bool HudUpperLeftV2::isMenuOpen() const { return menu_ && menu_->isOpen(); }

/// The hand lies before the menu, which therefore doesn't feel clicks there.
void HudUpperLeftV2::onCard() {
    if (isMenuOpen() && !cards_->isIdle()) menu_->close(ClickSounds::NONE);
}

void HudUpperLeftV2::addMenu() {
    menu_ = addPart<Popover>(MENU.x, MENU.y, Shrouds::INVISIBLE);
    menu_->addBox("hudOptionsBg", 0, 0, MENU_WIDTH, MENU_HEIGHT, MENU_BORDER);
    leaveButton_ = menu_->addButton("hudOptionsSurrender", {}, 15, 17,
                                    {.size = 24, .sound = ClickSounds::NONE}, [this] { leave(); });
    menu_->addButton("hudOptionsOptions", localeText("hud.moreOptions"), 15, 87, {.size = 24},
                     [this] {
                         windows_->showWindow(Windows::OPTIONS);
                         menu_->close(ClickSounds::NONE);
                     });
}

void HudUpperLeftV2::toggleMenu() {
    if (menu_) menu_->isOpen() ? menu_->close() : menu_->open();
}

bool HudUpperLeftV2::isOver() const { return activity_->isOver() || replay_->isReplay(); }

void HudUpperLeftV2::updateLabel() {
    if (leaveButton_) {
        leaveButton_->setText(localeText(isOver() ? "hud.exit" : "inGameMenu.surrender"));
    }
}

void HudUpperLeftV2::leave() {
    if (isOver()) return exit();
    sound_->playSound(ClickSounds::CONFIRM);
    windows_->showWindow<ConfirmSurrenderView>();
    menu_->close(ClickSounds::NONE);
}

void HudUpperLeftV2::exit() {
    sound_->playSound(SoundKey::BACK);
    send(MatchEvent::EXIT);
}

void HudUpperRightV2::init() {
    dock(Dock::UPPER_RIGHT);
    preloadSheet("ui-hud");
    listen(TurnEvent::NEW_TURN, &HudUpperRightV2::update);
    listen(TurnEvent::COUNTED, &HudUpperRightV2::update);
    listen(ActionPlaybackEvent::UPDATE, &HudUpperRightV2::update);
    listen(VictoryEvent::UPDATE, &HudUpperRightV2::update);
    listen(MatchEvent::MATCH_UPDATED, &HudUpperRightV2::update);
    listen(RealtimeEvent::RESYNC_COMPLETE, &HudUpperRightV2::update);
}

void HudUpperRightV2::compose() {
    if (!match_->current()) return;
    turnsLeft_ =
        addText({}, -212, 8, {.size = 20, .align = platform::TextAlign::RIGHT, .width = 200});
    turnsLeft_->setTouchable(false);
    const auto flag = addPart<HudTurnFlag>(0, 90, HudTurnFlag::RIGHT);
    flag->setX(-flag->width());
    update();
}

void HudUpperRightV2::update() {
    if (turnsLeft_ && match_->matchData()) turnsLeft_->setText(turnsLeft());
}

std::string HudUpperRightV2::turnsLeft() const {
    // A lesson is over long before, and hasn't explained it.
    if (tutorial_->isAnyTutorialMatch()) return {};
    if (!content_->flag("newSuddenDeath")) return {};
    const int turns = suddenDeath_->turnsLeft();
    if (turns == 1) return localeText("hud.turnsRemaining.last");
    return turns > 0 ? localeText("hud.turnsRemaining", {std::to_string(turns)})
                     : localeText("hud.suddenDeath");
}

}  // namespace quill
