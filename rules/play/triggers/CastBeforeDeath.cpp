/*
 * Lets pieces cast their "castBeforeDeath" cards while the damage that will kill them is still
 * pending. The doomed are listed first, then cast one after the other, and at the end the damage
 * drops whoever has left the board.
 */
#include "rules/play/triggers/CastBeforeDeath.h"

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastBeforeDeath)

Chain<> CastBeforeDeath::execute(DamageGroupPtr damage) {
    const Pieces dying = doomed(*damage);
    if (dying.empty()) co_return;
    for (const Piece& piece : dying) {
        const auto cards = effects_->getEffectsWithStringValues(piece, "castBeforeDeath");
        co_await casts_->execute(piece->owner(), piece, cards);
    }
    filterNoLongerExisting(*damage);
}

Pieces CastBeforeDeath::doomed(const DamageGroup& damage) const {
    Pieces dying;
    for (const DamageInstance& entry : damage.all()) {
        const std::int64_t armor = damage.isPastArmor ? 0 : entry.piece->armor;
        // With 5 health and 2 armor, 7 damage kills and 6 doesn't; damage past armor kills from 5.
        if (entry.piece->health() + armor <= entry.damage) dying.push_back(entry.piece);
    }
    return dying;
}

void CastBeforeDeath::filterNoLongerExisting(DamageGroup& damage) const {
    for (const Piece& piece : damage.pieces()) {
        if (!match_->isOnBoard(piece)) damage.remove(piece);
    }
}

}  // namespace quill
