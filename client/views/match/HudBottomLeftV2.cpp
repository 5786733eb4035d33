#include "client/views/match/HudBottomLeftV2.h"

#include "client/views/friends/FriendsButtonDisplay.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(HudBottomLeftV2)

void HudBottomLeftV2::init() {
    dock(Dock::BOTTOM_LEFT);
    preloadSheet("ui-hud");
    listen(ActionPlaybackEvent::UPDATE, &HudBottomLeftV2::update);
    listen(VictoryEvent::UPDATE, &HudBottomLeftV2::update);
    listen(NuxModel::STEP_COMPLETE, &HudBottomLeftV2::update);
}

void HudBottomLeftV2::compose() {
    friends_ = addPart<FriendsButtonDisplay>(18, -108);
    update();
}

void HudBottomLeftV2::update() {
    if (friends_ && match_->current()) friends_->setVisible(!tutorial_->isAnyTutorialMatch());
}

}  // namespace quill
