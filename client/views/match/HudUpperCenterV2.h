#pragma once

#include <string>

#include "client/views/ViewComponent.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class CurrentPlayer;
class DrawRankBadge;
class FlipPlayerPositionStrategy;
class HudCardBacks;
class IsTutorialStrategy;
class MatchContent;
class MatchModel;
class ServerConfigData;
class SlideCardNextToTarget;
class UserRankModel;
struct CurrentReplayModel;

/// Who meets in the match on screen.
class MatchStandings : public BusDispatcher {
public:
    static constexpr std::int32_t NO_RANK = -1;

    struct Standing {
        std::string name;
        std::int32_t rank = 0;
        std::int32_t points = 0;
    };
    /// The player here, and in a replay the first one.
    Standing own() const;
    Standing opponent() const;
    /// Whether a standing of that rank is worth a badge in this match.
    bool hasBadge(std::int32_t rank) const;

private:
    std::string opponentName() const;

    Inject<CurrentPlayer> player_;
    Inject<CurrentReplayModel> replay_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<ServerConfigData> serverConfig_;
    Inject<UserRankModel> rank_;
};

/// The banner with both players' names and ranks, and the opponent's hand below it.
class HudUpperCenterV2 : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    struct Side {
        std::shared_ptr<platform::Text> name;
        std::shared_ptr<Group> badge;
        std::optional<std::int32_t> rank;  // the one that is drawn
    };
    void introduce();
    void update();
    void updateSide(Side& side, const MatchStandings::Standing& standing);
    /// The opponent plays a card.
    void onShowCard(const Action& action);

    Inject<DrawRankBadge> drawBadge_;
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<MatchStandings> standings_;
    Inject<SlideCardNextToTarget> playedCard_;
    bool isIntroduced_ = false;
    std::shared_ptr<Group> banner_;
    Side left_;
    Side right_;
    std::shared_ptr<HudCardBacks> cards_;  // null until it is drawn
};

}  // namespace quill
