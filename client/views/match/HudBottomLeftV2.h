#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

class FriendsButtonDisplay;
class IsTutorialStrategy;
class MatchModel;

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
