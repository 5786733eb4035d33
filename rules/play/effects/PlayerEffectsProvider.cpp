/*
 * Combines what a player's pieces give their owner with what lies on the player's castle. Gather
 * filters the givers by owner, adds the castle and caps the stacks, and the sum or the texts are
 * read from that. The check across all players scans the same sources without building a list,
 * while the two methods for the base leave the givers out.
 */
#include "rules/play/effects/PlayerEffectsProvider.h"

#include <algorithm>

#include "rules/play/effects/EffectGivers.h"
#include "rules/play/effects/GatheredEffects.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/outside/RuleSwitches.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(PlayerEffectsProvider)

GatheredEffects PlayerEffectsProvider::gather(std::string_view player, std::string_view kind,
                                              std::string_view ignoreUnit) const {
    GatheredEffects gathered(*content_, kind);
    // Buildings, then units, then the castle: in this order they use up the stacks that a kind
    // allows.
    for (const auto* givers : {&givers_->buildings(), &givers_->units()}) {
        for (const auto& [piece, definition, effects] : *givers) {
            // The id is compared for units alone, so a building with the same id still counts.
            const bool isIgnored = !piece->isBuilding() && piece->id() == ignoreUnit;
            if (piece->owner() != player || isIgnored) continue;
            for (const Effect* effect : effects) gathered.add(*effect);
        }
    }
    if (const Piece castle = mainBase_->findByOwner(player)) gathered.addOwn(*castle);
    gathered.capStacks();
    return gathered;
}

// Ignores durations, stacks and missing values, so true means just that get may find something for
// some player. A false lets the caller skip asking for each piece.
bool PlayerEffectsProvider::isAnywhere(std::string_view kind) const {
    const auto isGiven = [&](const EffectGivers::Giver& giver) {
        return std::ranges::any_of(giver.forOwner,
                                   [&](const Effect* effect) { return effect->find(kind); });
    };
    const auto lies = [&](const Piece& castle) {
        return std::ranges::any_of(castle->getRawEffects(),
                                   [&](const PieceEffect& entry) { return entry->effect == kind; });
    };
    return std::ranges::any_of(givers_->buildings(), isGiven) ||
           std::ranges::any_of(givers_->units(), isGiven) ||
           std::ranges::any_of(mainBase_->all(), lies);
}

double PlayerEffectsProvider::get(std::string_view player, std::string_view kind,
                                  std::string_view ignoreUnit) const {
    return gather(player, kind, ignoreUnit).sum();
}

std::vector<std::string> PlayerEffectsProvider::getEffectsWithStringValues(
    std::string_view player, std::string_view kind, std::string_view ignoreUnit) const {
    return gather(player, kind, ignoreUnit).texts();
}

std::vector<std::string> PlayerEffectsProvider::getEffectsWithStringValuesFromBase(
    std::string_view player, std::string_view kind) const {
    GatheredEffects gathered(*content_, kind);
    if (const Piece castle = mainBase_->findByOwner(player)) gathered.addOwn(*castle);
    // Here the sort precedes the caps and so also decides what survives them. If a kind allows 1
    // stack and the castle holds values 2 and 5 in that order, the text of 5 remains with the
    // switch on, that of 2 with it off.
    if (switches_->fixEffectPriority) gathered.sort();
    gathered.capStacks();
    return gathered.texts();
}

void PlayerEffectsProvider::clearBaseEffect(std::string_view player, std::string_view kind) const {
    const Piece castle = mainBase_->findByOwner(player);
    if (!castle) return;
    castle->removeEffects([&](const EffectInstance& entry) { return entry.effect == kind; });
}

}  // namespace quill
