#include "client/views/match/HudUpperRightV2.h"

#include "client/views/match/HudTurnFlag.h"
#include "rules/play/turns/SuddenDeath.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

INJECTABLE(HudUpperRightV2)

void HudUpperRightV2::init() {
    dock(Dock::UPPER_RIGHT);
    preloadSheet("ui-hud");
    listen(TurnEvent::NEW_TURN, &HudUpperRightV2::update);
    listen(TurnEvent::COUNTED, &HudUpperRightV2::update);
    listen(ActionPlaybackEvent::UPDATE, &HudUpperRightV2::update);
    listen(VictoryEvent::UPDATE, &HudUpperRightV2::update);
    listen(MatchEvent::MATCH_UPDATED, &HudUpperRightV2::update);
    listen(RealtimeEvent::RESYNC_COMPLETE, &HudUpperRightV2::update);
}

void HudUpperRightV2::compose() {
    if (!match_->current()) return;
    turnsLeft_ =
        addText({}, -212, 8, {.size = 20, .align = platform::TextAlign::RIGHT, .width = 200});
    turnsLeft_->setTouchable(false);
    const auto flag = addPart<HudTurnFlag>(0, 90, HudTurnFlag::RIGHT);
    flag->setX(-flag->width());
    update();
}

void HudUpperRightV2::update() {
    if (turnsLeft_ && match_->matchData()) turnsLeft_->setText(turnsLeft());
}

std::string HudUpperRightV2::turnsLeft() const {
    // A lesson is over long before, and hasn't explained it.
    if (tutorial_->isAnyTutorialMatch()) return {};
    if (!content_->flag("newSuddenDeath")) return {};
    const int turns = suddenDeath_->turnsLeft();
    if (turns == 1) return localeText("hud.turnsRemaining.last");
    return turns > 0 ? localeText("hud.turnsRemaining", {std::to_string(turns)})
                     : localeText("hud.suddenDeath");
}

}  // namespace quill
