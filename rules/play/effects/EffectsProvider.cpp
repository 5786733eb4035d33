/*
 * Answers queries about one piece's effects in two ways. Sums, products and texts run through
 * gather, which lists the piece's own entries first, then what EffectReach finds, and cuts the
 * stacks before a result is drawn from the list. The queries for instances, names and definitions
 * bypass that list, so they apply no caps and see nothing that other pieces give.
 */
#include "rules/play/effects/EffectsProvider.h"

#include "rules/play/effects/EffectReach.h"
#include "rules/play/effects/GatheredEffects.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(EffectsProvider)

GatheredEffects EffectsProvider::gather(const Piece& piece, std::string_view kind,
                                        EffectFilter filter, std::int32_t minDuration) const {
    GatheredEffects gathered(*content_, kind);
    if (!piece || !match_->current()) return gathered;
    // Own entries go in first because the caps serve the list in order. If a kind allows 3 stacks
    // and the piece holds 2, a permanent effect of the same definition with 2 more adds just 1.
    gathered.addOwn(*piece, minDuration);
    const EffectSources& given = reach_->given(piece);
    gathered.add(given.permanent);
    if (filter != EffectFilter::BASIC) {
        if (filter != EffectFilter::NO_AURA) gathered.add(reach_->auras(piece));
        gathered.add(given.bonuses);
        gathered.add(given.synergy);
    }
    gathered.capStacks();
    return gathered;
}

double EffectsProvider::getEffects(const Piece& piece, std::string_view kind,
                                   EffectFilter filter) const {
    return gather(piece, kind, filter).sum();
}

// Tests the sum, so a +2 and a -2 of the same kind cancel out and give false.
bool EffectsProvider::has(const Piece& piece, std::string_view kind, EffectFilter filter) const {
    return platform::isOn(getEffects(piece, kind, filter));
}

double EffectsProvider::getEffectsMultiplicative(const Piece& piece, std::string_view kind,
                                                 EffectFilter filter) const {
    return gather(piece, kind, filter).product();
}

std::vector<std::string> EffectsProvider::getEffectsWithStringValues(const Piece& piece,
                                                                     std::string_view kind,
                                                                     EffectFilter filter) const {
    GatheredEffects gathered = gather(piece, kind, filter);
    // Sorting comes after the caps, so priority orders the texts but doesn't decide which stacks
    // survive.
    gathered.sort();
    return gathered.texts();
}

// Own entries need a duration of at least 2 to count; effects that reach the piece are added
// without a duration and stay in the sum.
double EffectsProvider::getEffectsNextTurn(const Piece& piece, std::string_view kind) const {
    return gather(piece, kind, EffectFilter::ALL, 2).sum();
}

bool EffectsProvider::hasFriendlyAura(const Piece& piece) const {
    return !getEffectInstancesByEffect(piece, "aura_friendly").empty();
}

PieceEffects EffectsProvider::getAllOnInstance(const Piece& piece) const {
    return piece ? piece->getAllEffectInstances() : PieceEffects();
}

PieceEffects EffectsProvider::getEffectInstances(const Piece& piece,
                                                 std::string_view effectName) const {
    PieceEffects live = getAllOnInstance(piece);
    std::erase_if(live, [&](const PieceEffect& entry) { return entry->name != effectName; });
    return live;
}

PieceEffects EffectsProvider::getEffectInstancesByEffect(const Piece& piece,
                                                         std::string_view kind) const {
    PieceEffects live = getAllOnInstance(piece);
    std::erase_if(live, [&](const PieceEffect& entry) { return entry->effect != kind; });
    return live;
}

std::vector<const Effect*> EffectsProvider::getAll(const Piece& piece) const {
    std::vector<const Effect*> definitions;
    if (!piece || !match_->current()) return definitions;
    for (const std::string& name : piece->getAllEffects()) {
        definitions.push_back(content_->effect(name));
    }
    return definitions;
}

// Unlike getAll, this needs no current match. A name that both lies on the piece and is permanent
// comes twice.
std::vector<std::string> EffectsProvider::getAllInclusive(const Piece& piece) const {
    if (!piece) return {};
    std::vector<std::string> names = piece->getAllEffects();
    const auto permanent = reach_->permanentNames(piece);
    names.insert(names.end(), permanent.begin(), permanent.end());
    return names;
}

}  // namespace quill
