#include <ranges>

#include "base/BusListener.h"
#include "client/core/controls/TargetReticuleStrategy.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// Marks the pieces on which the player's choice can act.
class PlayerActionFeedback : public BusListener {
public:
    void postConstruct();

private:
    void show();
    void hide();

    Inject<MatchModel> match_;
    Inject<TargetReticuleStrategy> targets_;
    Pieces marked_;
};

INJECTABLE(PlayerActionFeedback)

void PlayerActionFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::SHOW_TARGETS, &PlayerActionFeedback::show);
    listen(TurnEvent::SUBMIT_CONFIRMED, &PlayerActionFeedback::hide);
}

void PlayerActionFeedback::show() {
    if (!match_->current()) return;
    hide();
    marked_ = targets_->getDisplayTargets();
    for (const Piece& piece : std::views::reverse(Pieces(marked_))) {
        send(GameDisplayEvent::SHOW_RETICULE, piece);
    }
}

void PlayerActionFeedback::hide() {
    for (const Piece& piece : std::views::reverse(std::exchange(marked_, {}))) {
        send(GameDisplayEvent::HIDE_RETICULE, piece);
    }
}

}  // namespace quill
