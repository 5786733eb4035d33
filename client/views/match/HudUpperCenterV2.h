#pragma once

#include <string>
#include <vector>

#include "client/ui/Panel.h"
#include "client/views/ViewComponent.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class CurrentPlayer;
class DrawRankBadge;
class DrawSound;
class FlipPlayerPositionStrategy;
class IsTutorialStrategy;
class MatchContent;
class MatchModel;
class ServerConfigData;
class SlideCardNextToTarget;
class SpellsInHandCountStrategy;
class UserRankModel;
struct CurrentReplayModel;

/// The opponent's hand, seen from behind. Its right end stays where it is.
class HudCardBacks : public Panel {
public:
    /// The picture of all cards.
    explicit HudCardBacks(std::string key) : key_(std::move(key)) {}
    void postConstruct();

    /// One is being played, before the match knows.
    void removeOne() { setCount(count() - 1, nullptr); }
    /// From where a played card comes, on the stage: the lifted one, else the first.
    platform::Rectangle played() const;

private:
    void update();
    /// New cards come from a point of the stage, if one is given.
    void setCount(int count, const platform::Point* source);
    int count() const { return static_cast<int>(cards_.size()); }
    /// The opponent looks at a card, or no longer; one at a time.
    void lift(std::int32_t index);
    void lower(std::int32_t index);
    void moveHome(int index, double seconds, platform::Ease ease);
    platform::Point home(int index) const;

    Inject<CurrentPlayer> player_;
    Inject<DrawSound> drawSound_;
    Inject<MatchModel> match_;
    Inject<SpellsInHandCountStrategy> hands_;
    const std::string key_;
    std::vector<std::shared_ptr<platform::Image>> cards_;
    platform::Point scale_;
    std::weak_ptr<platform::Image> lifted_;
};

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
