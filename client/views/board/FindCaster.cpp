/*
 * Finds the piece whose effect names the card that a sub-action casts. The two pieces named by the
 * action are tried first, then all known givers of effects.
 */
#include "client/views/board/FindCaster.h"

#include <algorithm>

#include "rules/play/effects/EffectGivers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(FindCaster)

namespace {

// Accepts a null effect, which names no card.
bool namesCard(const Effect* effect, const std::string& card) {
    return effect && std::ranges::count(effect->getValues(), card) > 0;
}

}  // namespace

Piece FindCaster::execute(const SpellAction& action) const {
    if (!action.isSubAction) return nullptr;
    // Cards without a victim of their own begin with whoever casts them.
    const Piece first = match_->getExistingCombatObject(action.target);
    // The source goes before the target, and either must belong to the action's owner and have the
    // card among its effects.
    for (const Piece& piece : {action.originalSource, first}) {
        if (piece && piece->owner() == action.owner && casts(piece, action.spell)) return piece;
    }
    // The last resort: units before buildings, and the first match wins even if several could have
    // cast it.
    for (const auto* givers : {&givers_->units(), &givers_->buildings()}) {
        for (const auto& [piece, definition, effects] : *givers) {
            const auto isIt = [&](const Effect* effect) { return namesCard(effect, action.spell); };
            if (piece->owner() == action.owner && std::ranges::any_of(effects, isIt)) return piece;
        }
    }
    return nullptr;
}

bool FindCaster::casts(const Piece& piece, const std::string& card) const {
    // Refused here even if their effects name the card.
    if (piece->isDead() || piece->name() == "castle") return false;
    return std::ranges::any_of(effects_->getAll(piece),
                               [&](const Effect* effect) { return namesCard(effect, card); });
}

}  // namespace quill
