#pragma once

#include <string>

#include "client/views/ViewComponent.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class CurrentPlayer;
class DrawSound;
class DrawRankBadge;
class FlipPlayerPositionStrategy;
class HudCardBacks;
class IsTutorialStrategy;
class LocalizedCMSText;
class MatchModel;
class ServerConfigData;
class UserRankModel;
struct CurrentReplayModel;
class SlideCardNextToTarget;
class SpellsInHandCountStrategy;

/// The banner with both players' names and ranks, and the opponent's hand below it.
class HudUpperCenterV2 : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void introduce();
    void update();
    void updateCards();
    struct Badge {
        std::shared_ptr<Group> holder;
        std::optional<std::int32_t> rank;  // the one that is drawn
    };
    struct Standing {
        std::int32_t rank = 0;
        std::int32_t points = 0;
    };
    Standing ownStanding() const;
    Standing opponentStanding() const;
    void updateBadge(Badge& badge, const Standing& standing);
    std::string opponentName() const;
    void onInspect(std::int32_t place);
    void onDismiss(std::int32_t place);
    /// The opponent plays a card.
    void onShowCard(const Action& action);

    Inject<CurrentPlayer> player_;
    Inject<CurrentReplayModel> replay_;
    Inject<DrawRankBadge> drawBadge_;
    Inject<DrawSound> drawSound_;
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<LocalizedCMSText> contentTexts_;
    Inject<MatchModel> match_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<ServerConfigData> serverConfig_;
    Inject<SlideCardNextToTarget> playedCard_;
    Inject<SpellsInHandCountStrategy> hands_;
    Inject<UserRankModel> rank_;
    bool isIntroduced_ = false;
    std::shared_ptr<Group> banner_;
    std::shared_ptr<platform::Text> leftName_;  // null until they are drawn
    std::shared_ptr<platform::Text> rightName_;
    Badge leftBadge_;
    Badge rightBadge_;
    std::shared_ptr<HudCardBacks> cards_;
};

}  // namespace quill
