#pragma once

#include "client/controller/BusDispatcher.h"

namespace platform {
class Clock;
class NativeStage;
}  // namespace platform

namespace quill {

class AnimationManager;
class IsTutorialStrategy;
class MatchActivity;
class NuxPlaces;
class TurnAnalysis;
class UnitMoveTilesFeedback;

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

}  // namespace quill
