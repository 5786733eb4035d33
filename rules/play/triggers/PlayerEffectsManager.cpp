/*
 * Gives a player an effect by laying one stack of it on their main base; a player without one gets
 * nothing.
 */
#include "rules/play/triggers/PlayerEffectsManager.h"

#include <algorithm>

#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/Effect.h"

namespace quill {

INJECTABLE(PlayerEffectsManager)

void PlayerEffectsManager::add(std::string_view playerId, std::string_view effectName) {
    const Piece castle = mainBase_->findByOwner(playerId);
    if (!castle) return;
    manager_->add(castle, effectName, 1);
    // Read from the content, so the hand is told of a "unitPrice" effect even if the manager
    // turned it down.
    const Effect* effect = content_->effect(effectName);
    // The cards in the hand cost something else now.
    if (effect && effect->find("unitPrice")) send(SpellEvent::LIST_UPDATED);
}

}  // namespace quill
