/*
 * Turns an effect on a player into one stack on that player's castle. A player without a castle
 * gets nothing, and no event is sent. The event comes last, after the effect was handed to
 * EffectsManager, and an unknown definition merely leaves it out.
 */
#include "core/game/gameplay/effects/PlayerEffectsManager.h"

#include <algorithm>

#include "core/game/gameplay/effects/EffectsManager.h"
#include "core/game/gameplay/effects/EffectsModel.h"
#include "core/game/gameplay/map_objects/GetMainBase.h"
#include "core/game/gameplay/spells/SpellEvent.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(PlayerEffectsManager)

void PlayerEffectsManager::add(std::string_view playerId, std::string_view effectName) {
    const Piece castle = mainBase_->findByOwner(playerId);
    if (!castle) return;
    manager_->add(castle, effectName, 1);
    const Effect* effect = effects_->get(effectName, match_->currentVersion());
    // The cards in the hand cost something else now.
    if (effect && effect->find("unitPrice")) send(SpellEvent::LIST_UPDATED);
}

}  // namespace client
