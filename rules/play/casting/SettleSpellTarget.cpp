/*
 * Fixes the final target of a card before it acts, in two independent steps. A card of target type
 * "random" takes the next dealt target; after that, a living piece with the "randomSpells" effect
 * may send the card elsewhere and overwrite that choice. Both steps remove what they use from
 * lists in the match data, so how often and in which order casts come here affects later draws.
 */
#include "rules/play/casting/SettleSpellTarget.h"

#include <algorithm>

#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SettleSpellTarget)

bool SettleSpellTarget::execute(SpellAction& action, const Spell& spell) const {
    if (spell.target_type == "random") {
        auto& dealt = match_->matchData()->getRandomTargets();
        if (dealt.empty()) return false;
        action.target = dealt.front();
        dealt.erase(dealt.begin());
    }
    if (isRedirected(action, spell)) redirect(action);
    return true;
}

bool SettleSpellTarget::isRedirected(const SpellAction& action, const Spell& spell) const {
    // Sub-actions and cards that aren't aimed at a piece keep their target, whatever is on the
    // board.
    if (action.isSubAction || !spell.target.isCombatTargetType()) return false;
    return std::ranges::any_of(match_->boardObjects(), [&](const Piece& piece) {
        return !piece->isDead() &&
               effects_->getEffects(piece, "randomSpells", EffectFilter::BASIC) > 0;
    });
}

/// To any living piece, whatever the card may be aimed at.
void SettleSpellTarget::redirect(SpellAction& action) const {
    MatchData& state = *match_->matchData();
    auto& dealt = state.getRandomEnemyList(state.turnCount);
    const auto isAlive = [](const Piece& piece) { return piece && !piece->isDead(); };
    // Entries for pieces that are gone or dead are passed over but stay in the list. With a, b, c
    // dealt and a dead, the target becomes b and a, c remain.
    const auto drawn = std::ranges::find_if(
        dealt, [&](const std::string& id) { return isAlive(match_->getExistingCombatObject(id)); });
    if (drawn != dealt.end()) {
        action.target = *drawn;
        dealt.erase(drawn);
        return;
    }
    const Pieces& pieces = match_->boardObjects();
    // With no usable entry left, the first living piece in board order is taken. If there is none
    // either, the target stays as it was.
    const auto first = std::ranges::find_if(pieces, isAlive);
    if (first != pieces.end()) action.target = (*first)->id();
}

}  // namespace quill
