#include <algorithm>

#include "client/controller/BusDispatcher.h"
#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/core/controls/TurnAnalysis.h"
#include "client/core/match/MatchActivity.h"
#include "client/views/board/AnimationManager.h"
#include "client/views/board/TileFeedbacks.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/tutorial/NuxPlaces.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/Clock.h"
#include "platform/tween/NextFrame.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

/// Tells the lessons when nothing moves, so that a hint can be given: in a lesson that is looked at
/// again and again, and nobody waits for an event that doesn't come.
class NuxMoments : public BusDispatcher {
public:
    void postConstruct();

private:
    void onNews();
    void onScreen();
    void onTouch();
    void onTurn();
    /// In a lesson, so often and whenever something was said or played.
    void look();
    void tellMoments();
    /// The board and the hand lie still, and the player has the turn.
    bool isStill() const;
    bool showSubmit() const;
    bool isIdle() const;

    Inject<AnimationManager> animations_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchActivity> activity_;
    Inject<NuxPlaces> places_;
    Inject<TurnAnalysis> analysis_;
    Inject<UnitMoveTilesFeedback> moveTiles_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    bool hasReminded_ = false;  // in this turn
    // Seconds since the start.
    double lastNews_ = 0;
    double lastTouch_ = 0;
};

INJECTABLE(NuxMoments)

namespace {

// Seconds.
constexpr double OFTEN = 0.5;
constexpr double AFTER_NEWS = 1;
constexpr double PATIENCE = 30;  // whoever reads or thinks is left alone

}  // namespace

void NuxMoments::postConstruct() {
    // Whoever comes back may find nothing to hold and nothing to see that would tell of itself.
    listen(HudCardEvent::INTRO_COMPLETE, &NuxMoments::onScreen);
    listen(RealtimeEvent::RESYNC_COMPLETE, &NuxMoments::onScreen);
    listen(StateEvent::DISPLAYED, &NuxMoments::onScreen);
    listen(ActionPlaybackEvent::UPDATE, &NuxMoments::onScreen);
    listen(NuxEvent::SPELL_HUD_SHOW_FIRST_PLAY, &NuxMoments::look);
    listen(NuxEvent::NUX_DIALOG_REMOVED, &NuxMoments::onNews);
    listen(PlayerGameControlsEvent::DESELECT, &NuxMoments::onNews);
    listen(TurnEvent::NEW_TURN, &NuxMoments::onNews);
    listen(ActionEvent::DO, &NuxMoments::onNews);
    listen(ActionEvent::DISPLAY_COMPLETE, &NuxMoments::onNews);
    listen(TurnEvent::NEW_TURN, &NuxMoments::onTurn);
    for (const auto& event :
         {platform::StageEvent::POINTER_DOWN, platform::StageEvent::POINTER_MOVED}) {
        stage_->listen(event, life_, this, &NuxMoments::onTouch);
    }
}

void NuxMoments::onNews() { lastNews_ = clock_->seconds(); }
void NuxMoments::onTouch() { lastTouch_ = clock_->seconds(); }

void NuxMoments::onTurn() { hasReminded_ = false; }

void NuxMoments::onScreen() {
    onNews();
    look();
}

void NuxMoments::look() { restart(platform::NEXT_FRAME, &NuxMoments::tellMoments); }

bool NuxMoments::isStill() const {
    const auto hand = places_->hand();
    return hand && !hand->isAnimating() && activity_->mayOrder() && activity_->isResting();
}

bool NuxMoments::showSubmit() const {
    return !viewControl_->findView<NuxDialog>() && !animations_->isAnimating() &&
           !moveTiles_->isShowing() && clock_->seconds() - lastNews_ >= AFTER_NEWS &&
           !analysis_->tutorialLockEndTurn();
}

bool NuxMoments::isIdle() const {
    return !hasReminded_ && !viewControl_->findView<NuxDialog>() && !tutorial_->isPuzzleMatch() &&
           clock_->seconds() - std::max(lastNews_, lastTouch_) >= PATIENCE;
}

void NuxMoments::tellMoments() {
    if (!tutorial_->isAnyTutorialMatch()) return;
    if (isStill()) {
        send(NuxEvent::GOLD_RESET_DISPLAY);
        send(NuxEvent::SHOW_FIRST_PLAY);
        if (showSubmit()) send(NuxEvent::SUBMIT_POPUP);
        if (isIdle()) {
            send(NuxEvent::IDLE);
            hasReminded_ = viewControl_->findView<NuxDialog>() != nullptr;
        }
    }
    restart(OFTEN, &NuxMoments::tellMoments);
}

}  // namespace quill
