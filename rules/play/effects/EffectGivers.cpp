/*
 * Picks out the living units and buildings that give bonuses or player effects, and looks up the
 * latter once for each giver. Both lists go through a BoardAnswer together with the board's
 * changes, and find works out a new one when asked.
 */
#include "rules/play/effects/EffectGivers.h"

#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(EffectGivers)

const EffectGivers::Givers& EffectGivers::units() const {
    return units_.get(match_->boardChanges(), [this] { return find(match_->boardUnits()); });
}

const EffectGivers::Givers& EffectGivers::buildings() const {
    return buildings_.get(match_->boardChanges(),
                          [this] { return find(match_->boardBuildings()); });
}

EffectGivers::Givers EffectGivers::find(const Pieces& pieces) const {
    Givers givers;
    for (const Piece& piece : pieces) {
        const ICombatObject& definition = content_->definition(piece);
        if (piece->isDead()) continue;
        // A piece with bonuses alone is still listed, with forOwner empty.
        if (definition.bonuses.empty() && definition.getPlayerEffects().empty()) continue;
        Giver& giver = givers.emplace_back(piece, &definition);
        for (const std::string& name : definition.getPlayerEffects()) {
            // Names that the content does not know are dropped.
            if (const Effect* effect = content_->effect(name)) giver.forOwner.push_back(effect);
        }
    }
    return givers;
}

}  // namespace quill
