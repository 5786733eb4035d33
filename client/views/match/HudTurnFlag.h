#pragma once

#include <string>

#include "client/ui/Panel.h"

namespace quill {

class FlipPlayerPositionStrategy;
class MatchActivity;
class MatchModel;
class RealtimeTurnTimer;
class ReplayStrategy;
class TurnDisplayManager;

/// The flag at the side of the player who has the turn. It shows their clock when that runs out.
class HudTurnFlag : public Panel {
public:
    enum Side { LEFT = 1, RIGHT = 2 };

    explicit HudTurnFlag(Side side) : side_(side) {}
    void postConstruct();

private:
    void update();
    void onClock(bool isTimeLeft);
    std::string title() const;
    void slideIn();

    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<MatchActivity> activity_;
    Inject<MatchModel> match_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<ReplayStrategy> replay_;
    Inject<TurnDisplayManager> turn_;
    const Side side_;
    std::shared_ptr<Group> cloth_;
    std::shared_ptr<platform::Text> clock_;
    std::shared_ptr<platform::Text> title_;
};

}  // namespace quill
