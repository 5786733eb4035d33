#include "client/views/match/HudTurnFlag.h"

#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/match/RealtimeTurnTimer.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/display/Scale.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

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

INJECTABLE(HudTurnFlag)

namespace {

constexpr double POLE = 37;  // the part of the flag without words
constexpr double CLOTH = 88;
constexpr double MIDDLE = 36;
constexpr double TITLE_SIZE = 18;

}  // namespace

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
    update();
}

std::string HudTurnFlag::title() const {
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

}  // namespace quill
