#pragma once

#include "client/views/ViewComponent.h"

namespace platform {
class GlowFilter;
}

namespace quill {

class ActionQueue;
class EndTurnPingStrategy;
class IsTutorialStrategy;
class LessonLocks;
class MatchLoadingModel;
class MatchModel;
class NuxModel;
class PlaybackStateModel;
class ReplayStrategy;
class TurnAnalysis;
class TurnManager;
class VictoryManager;

/// The button that ends the turn. It glows and jumps up when nothing else is left to do.
class HudBottomRightV2 : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void update();
    bool isBlocked() const;
    void onSubmitted();
    void endTurn();
    void explainLock();

    // The reminder.
    void remind();
    void jump();
    void calmDown();

    Inject<ActionQueue> queue_;
    Inject<EndTurnPingStrategy> ping_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<LessonLocks> lesson_;
    Inject<MatchLoadingModel> matchLoading_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<PlaybackStateModel> playback_;
    Inject<ReplayStrategy> replay_;
    Inject<TurnAnalysis> analysis_;
    Inject<TurnManager> turn_;
    Inject<VictoryManager> victory_;
    std::shared_ptr<Button> button_;  // null until it is drawn
    platform::Point home_;
    std::shared_ptr<platform::GlowFilter> glow_;
};

}  // namespace quill
