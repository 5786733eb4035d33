#pragma once

#include <string>

#include "client/ui/Group.h"
#include "platform/tween/Tweener.h"

namespace quill {

class FlipPlayerPositionStrategy;
class LocalizationRepository;
class MatchModel;
class RealtimeTurnTimer;
class ReplayStrategy;
class SoundSystem;
class TurnDisplayManager;

/// The flag at the side of the player who has the turn. It shows their clock when that runs out.
class HudTurnFlag : public Group {
public:
    enum Side { LEFT = 1, RIGHT = 2 };

    explicit HudTurnFlag(Side side) : side_(side) {}
    void postConstruct();

    void update();
    /// Another second is gone.
    void alert();

private:
    std::string title() const;
    void slideIn();

    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<LocalizationRepository> texts_;
    Inject<MatchModel> match_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<ReplayStrategy> replay_;
    Inject<SoundSystem> sound_;
    Inject<TurnDisplayManager> turn_;
    Inject<platform::Tweener> tweener_;
    const Side side_;
    std::shared_ptr<Group> cloth_;
    std::shared_ptr<platform::Text> clock_;
    std::shared_ptr<platform::Text> title_;
};

}  // namespace quill
