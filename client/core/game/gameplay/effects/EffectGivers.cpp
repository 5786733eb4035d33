/*
 * Keeps the living units and buildings whose definitions hold bonuses or player effects, so that
 * the whole board isn't searched at each question. Both getters go through update, which rebuilds
 * both lists together.
 */
#include "core/game/gameplay/effects/EffectGivers.h"

#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/ICombatObject.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(EffectGivers)

const EffectGivers::Givers& EffectGivers::units() {
    // The reference stays the same, but a later update may replace what is in it.
    update();
    return units_;
}

const EffectGivers::Givers& EffectGivers::buildings() {
    update();
    return buildings_;
}

void EffectGivers::update() {
    const MatchData* state = match_->matchData();
    const std::uint64_t changes = state ? *state->boardChanges() : 0;
    // The guid is compared too, since another match can have reached the same count of changes.
    if (changes == changes_ && match_->guid() == guid_) return;
    changes_ = changes;
    guid_ = match_->guid();
    units_ = find(match_->boardUnits());
    buildings_ = find(match_->boardBuildings());
}

EffectGivers::Givers EffectGivers::find(const Pieces& pieces) const {
    Givers givers;
    for (const Piece& piece : pieces) {
        const ICombatObject* definition = definitions_->getFromInstance(piece);
        // Pieces without a definition are passed over, so a giver's definition is never null.
        if (piece->isDead() || !definition) continue;
        if (definition->bonuses.empty() && definition->getPlayerEffects().empty()) continue;
        givers.push_back({piece, definition});
    }
    return givers;
}

}  // namespace client
