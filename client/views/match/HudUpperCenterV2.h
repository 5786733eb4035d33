#pragma once

#include <string>

#include "client/views/ViewComponent.h"
#include "rules/actions/IAction.h"

namespace quill {

class CurrentPlayer;
class DrawSound;
class FlipPlayerPositionStrategy;
class HudCardBacks;
class LocalizedCMSText;
class MatchModel;
struct CurrentReplayModel;
class SlideCardNextToTarget;
class SpellsInHandCountStrategy;

/// The banner with both players' names, and the opponent's hand below it.
class HudUpperCenterV2 : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void update();
    void updateCards();
    std::string opponentName() const;
    void onInspect(std::int32_t place);
    void onDismiss(std::int32_t place);
    /// The opponent plays a card.
    void onShowCard(const Action& action);

    Inject<CurrentPlayer> player_;
    Inject<CurrentReplayModel> replay_;
    Inject<DrawSound> drawSound_;
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<LocalizedCMSText> contentTexts_;
    Inject<MatchModel> match_;
    Inject<SlideCardNextToTarget> playedCard_;
    Inject<SpellsInHandCountStrategy> hands_;
    std::shared_ptr<platform::Text> leftName_;  // null until they are drawn
    std::shared_ptr<platform::Text> rightName_;
    std::shared_ptr<HudCardBacks> cards_;
};

}  // namespace quill
