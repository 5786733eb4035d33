#pragma once

#include "client/views/ViewComponent.h"

namespace platform {
class GlowFilter;
}

namespace quill {

class EndTurnPingStrategy;
class FriendsButtonDisplay;
class IsTutorialStrategy;
class MatchActivity;
class MatchModel;
class NuxModel;
class ReplayStrategy;
class SubmitTurn;
class TurnAnalysis;

/// The button that ends the turn. It glows and jumps up when nothing else is left to do.
class HudBottomRightV2 : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void update();
    void onSubmitted();
    void endTurn();
    void explainLock();

    // The reminder.
    void remind();
    void jump();
    void calmDown();

    Inject<EndTurnPingStrategy> ping_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchActivity> activity_;
    Inject<NuxModel> nux_;
    Inject<ReplayStrategy> replay_;
    Inject<SubmitTurn> turn_;
    Inject<TurnAnalysis> analysis_;
    std::shared_ptr<Button> button_;  // null until it is drawn
    platform::Point home_;
    std::shared_ptr<platform::GlowFilter> glow_;
};

/// The way to the player's friends, in a corner of the match.
class HudBottomLeftV2 : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void update();

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    std::shared_ptr<FriendsButtonDisplay> friends_;
};

}  // namespace quill
