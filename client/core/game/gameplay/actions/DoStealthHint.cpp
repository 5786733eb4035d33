/*
 * Runs the hint as a chain: it is skipped when not needed, otherwise a sound plays and the hint
 * shows for the action's owner until a pause is over. A match reset hides it as well.
 */
#include "core/game/gameplay/actions/DoStealthHint.h"

#include <algorithm>

#include "core/game/config/GameConfig.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/map_objects/StealthDisplayStrategy.h"
#include "core/game/gameplay/map_objects/StealthHint.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/show/MatchSounds.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/MatchEvent.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(DoStealthHint)

void DoStealthHint::postConstruct() { listen(MatchEvent::RESET, &DoStealthHint::hide); }

// Takes the action by value, so the coroutine still owns it after it has been suspended.
Chain<ActionEnd> DoStealthHint::execute(Action action) {
    if (!isNeeded(action->owner)) co_return ActionEnd::SKIPPED;
    sounds_->play("stealth");
    show(action->owner);
    co_await Pause{1};
    hide();
    co_return ActionEnd::COMPLETE;
}

bool DoStealthHint::isNeeded(const std::string& owner) const {
    // The player's own pieces need no hint, and neither does a match that has a victor.
    if (owner == player_->id() || !victory_->checkForVictor().empty()) return false;
    if (!config_->getBoolean("stealthHint", match_->currentVersion())) return false;
    return std::ranges::any_of(match_->boardObjects(), [&](const Piece& piece) {
        return piece->owner() == owner && !piece->isDead() && stealth_->isStealthInstance(piece);
    });
}

void DoStealthHint::show(const std::string& owner) {
    // The owner is set before the event goes out, so listeners find the new one.
    hint_->owner = owner;
    send(STEALTH_HINT_UPDATE);
}

}  // namespace client
