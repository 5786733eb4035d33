/*
 * Reveals for a moment whose hidden pieces are on the board, as the opponent's turn ends. The
 * shared hint holds the owner concerned, and an event tells listeners to read it anew. Showing and
 * hiding take the same path through show, hiding with no owner.
 */
#include "rules/play/turns/DoStealthHint.h"

#include <algorithm>

#include "base/Injector.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DoStealthHint)

template <>
Chain<ActionEnd> carryOut<StealthHintAction>(Injector& injector, const Action& action) {
    return injector.get<DoStealthHint>().execute(action);
}

// A match reset during the pause clears the hint at once, without waiting for execute to reach its
// own hide.
void DoStealthHint::postConstruct() { listen(MatchEvent::RESET, &DoStealthHint::hide); }

Chain<ActionEnd> DoStealthHint::execute(Action action) {
    if (!isNeeded(action->owner)) co_return ActionEnd::SKIPPED;
    sounds_->play("stealth");
    show(action->owner);
    co_await Pause{1};
    hide();
    co_return ActionEnd::COMPLETE;
}

// The board is searched last, after the simple reasons against a hint. One living hidden piece is
// enough.
bool DoStealthHint::isNeeded(const std::string& owner) const {
    if (owner == player_->id() || !victory_->checkForVictor().empty()) return false;
    if (!content_->flag("stealthHint")) return false;
    return std::ranges::any_of(match_->boardObjects(), [&](const Piece& piece) {
        return piece->owner() == owner && !piece->isDead() && stealth_->isStealthInstance(piece);
    });
}

void DoStealthHint::show(const std::string& owner) {
    // The owner is set before the event goes out, so that listeners find the new state.
    hint_->owner = owner;
    send(STEALTH_HINT_UPDATE);
}

}  // namespace quill
