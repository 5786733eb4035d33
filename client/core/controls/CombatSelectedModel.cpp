#include "client/core/controls/CombatSelectedModel.h"

#include <utility>

#include "client/core/controls/SpellInterfaceModel.h"
#include "platform/tween/NextFrame.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/combat/StrikeRules.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CombatSelectedModel)

void CombatSelectedModel::postConstruct() {
    listen(PlayerGameControlsEvent::DESELECT, &CombatSelectedModel::clear);
    listen(TurnEvent::NEW_TURN, &CombatSelectedModel::clear);
    listen(MatchEvent::RESET, &CombatSelectedModel::clear);
    listen(VictoryEvent::FINALIZED, &CombatSelectedModel::clear);
    listen(GameDisplayEvent::MOVEMENT_COMPLETE, &CombatSelectedModel::onMoved);
    listen(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, &CombatSelectedModel::onHealth);
}

const Piece& CombatSelectedModel::selected() const { return choice_->selected; }

void CombatSelectedModel::setSelected(const Piece& piece) {
    if (piece == selected() || !match_->current()) return;
    if (piece && !authorizer_->selectable(piece)) return;
    const Piece previous = std::exchange(choice_->selected, piece);
    if (previous) figures_->showSelected(previous, false);
    if (piece) {
        figures_->showSelected(piece, true);
        send(PlayerGameControlsEvent::SELECTED);
    }
    if (previous) send(CombatObjectEvent::UPDATE, previous);
    send(PlayerGameControlsEvent::SELECTION_CHANGED);
    if (piece && !piece->isBuilding()) nux_->complete("Track_SelectedUnit");
}

void CombatSelectedModel::clear() {
    setSelected(nullptr);
    if (!match_->current()) return;
    send(PlayerGameControlsEvent::SHOW_TARGETS);
    send(PathingEvent::HIDE_MOVE_PATHS);
}

void CombatSelectedModel::onHealth(const Piece& piece) {
    if (piece && piece == selected() && piece->isDead()) clear();
}

void CombatSelectedModel::onMoved(const MovementEnd& move) {
    const Piece& piece = move.instance;
    const bool isOther = selected() && selected() != piece;
    if (!match_->current() || !piece || move.wasKnockback || isOther) return;
    if (move.wasInterrupted || support_->canSupportCast(piece) || !targets_->hasTargets(piece)) {
        return clear();
    }
    after(platform::NEXT_FRAME, &CombatSelectedModel::selectAgain, piece);
}

void CombatSelectedModel::selectAgain(const Piece& piece) {
    // By now the player may have another piece in mind, or a card.
    if (!match_->current() || (selected() && selected() != piece) || cards_->playingSpell()) return;
    setSelected(piece);
    send(PlayerGameControlsEvent::SHOW_TARGETS);
}

}  // namespace quill
