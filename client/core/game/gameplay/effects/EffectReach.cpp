/*
 * Gathers the effects that reach a piece from its definition, from givers on the board, from
 * allies of a matching type and from auras beside it. given holds the first three and what the
 * piece emits itself; auras collects what the units around emit. Both store their results on the
 * piece, stamped with the board's count of changes, and reuse them until that count moves. Emitted
 * effects are built without asking for auras, so neighbours don't wait on each other.
 */
#include "core/game/gameplay/effects/EffectReach.h"

#include "core/game/gameplay/combat/RangeStrategy.h"
#include "core/game/gameplay/effects/BonusStrategy.h"
#include "core/game/gameplay/effects/EffectGivers.h"
#include "core/game/gameplay/effects/EffectsModel.h"
#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/Unit.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(EffectReach)

namespace {

// In the order of EffectSources::Aura.
constexpr std::string_view AURAS[] = {"aura_friendly", "aura_enemy", "aura_everything"};

}  // namespace

std::uint64_t EffectReach::now(const Piece& piece) const {
    const MatchData* state = match_->matchData();
    // This compares the counters themselves, not their values, so a piece that belongs to another
    // board isn't taken for one on this board just because the counts agree.
    const bool isOnBoard = state && piece->boardChanges() == state->boardChanges();
    return isOnBoard ? *state->boardChanges() : EffectSources::NEVER;
}

EffectSources& EffectReach::sourcesOf(const Piece& piece) {
    // The store is made on first use, so even the const queries may write to the piece.
    if (!piece->effectSources) piece->effectSources = std::make_unique<EffectSources>();
    return *piece->effectSources;
}

const EffectSources& EffectReach::given(const Piece& piece) const {
    EffectSources& sources = sourcesOf(piece);
    const std::uint64_t count = now(piece);
    // NEVER marks a piece that isn't on this board; its effects are worked out anew at each call,
    // as no count tells when they go stale.
    if (count == EffectSources::NEVER || sources.givenAt != count) {
        sources.permanent = permanent(piece);
        sources.bonuses = bonuses(piece);
        sources.synergy = synergy(piece);
        for (std::size_t aura = 0; aura < std::size(AURAS); ++aura) {
            // emitted reads the bonuses and permanent effects from sources, so those must be
            // filled first.
            sources.emitted[aura] = emitted(piece, AURAS[aura], sources);
        }
        sources.givenAt = count;
    }
    return sources;
}

const ReachingEffects& EffectReach::auras(const Piece& piece) const {
    EffectSources& sources = sourcesOf(piece);
    const std::uint64_t count = now(piece);
    if (count != EffectSources::NEVER && sources.aurasAt == count) return sources.auras;
    sources.aurasAt = count;
    // The list is refilled in place, so a reference from an earlier call sees the new contents.
    sources.auras.clear();
    const auto append = [&](const ReachingEffects& more) {
        sources.auras.insert(sources.auras.end(), more.begin(), more.end());
    };
    for (const Piece& unit : match_->boardUnits()) {
        // The piece's own aura doesn't reach it, nor does that of a dead unit or one more than 1
        // away.
        if (unit->isDead() || unit == piece || RangeStrategy::getAoeDistance(unit, piece) > 1) {
            continue;
        }
        const auto& emitted = given(unit).emitted;
        const bool isFriend = unit->owner() == piece->owner();
        // Buildings feel only the auras meant for everything. Other pieces take the friendly or
        // the enemy list as well, by whether the owners match.
        if (!piece->isBuilding()) {
            append(emitted[isFriend ? EffectSources::FRIENDLY : EffectSources::ENEMY]);
        }
        append(emitted[EffectSources::EVERYTHING]);
    }
    return sources.auras;
}

void EffectReach::add(std::string_view effectName, ReachingEffects& list,
                      std::int32_t times) const {
    // A name without a definition in the match's version is dropped silently.
    const Effect* effect = effects_->get(effectName, match_->currentVersion());
    if (effect) list.push_back({effect, times});
}

std::vector<std::string> EffectReach::permanentNames(const Piece& piece) const {
    std::vector<std::string> names;
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    if (!definition) return names;
    for (std::size_t i = 0; i < definition->getSpecials().size(); ++i) {
        // The special may be listed more than once; each time its value is the one at the same
        // index.
        if (definition->getSpecials()[i] != "permaBuff") continue;
        names.push_back(definition->specialValueByIndexAsString(i));
    }
    return names;
}

ReachingEffects EffectReach::permanent(const Piece& piece) const {
    ReachingEffects list;
    for (const std::string& name : permanentNames(piece)) add(name, list);
    return list;
}

ReachingEffects EffectReach::bonuses(const Piece& piece) const {
    ReachingEffects list;
    if (piece->isBuilding()) return list;
    // Units come before buildings in the result. Two givers of the same bonus add two entries,
    // since nothing is merged here.
    for (const auto* givers : {&givers_->units(), &givers_->buildings()}) {
        for (const auto& [giver, definition] : *givers) {
            for (std::size_t i = 0; i < definition->bonuses.size(); ++i) {
                if (bonuses_->isGranted(*definition, i, giver, piece)) {
                    add(definition->bonuses[i], list);
                }
            }
        }
    }
    return list;
}

ReachingEffects EffectReach::synergy(const Piece& piece) const {
    ReachingEffects list;
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    if (!definition || definition->synergy_bonus_type.empty()) return list;
    for (const Piece& unit : match_->boardUnits()) {
        if (unit->isDead() || unit->id() == piece->id() || unit->owner() != piece->owner()) {
            continue;
        }
        const Unit* other = definitions_->getUnit(unit);
        // Each matching ally adds its own entry: with three of them on the board, the effect is
        // listed three times.
        if (other && other->hasCreatureType(definition->synergy_bonus_type)) {
            add(definition->synergy_bonus_effect, list);
        }
    }
    return list;
}

ReachingEffects EffectReach::emitted(const Piece& unit, std::string_view aura,
                                     const EffectSources& given) const {
    ReachingEffects list;
    // Buildings emit no auras, though they can give bonuses.
    if (unit->isBuilding()) return list;
    for (const PieceEffect& own : unit->getRawEffects()) {
        // The value of an aura is the name of the effect it spreads, and the aura's stack becomes
        // how many times that effect counts.
        if (own->effect == aura && own->isLive()) add(own->stringValue, list, own->stack);
    }
    // Synergy effects aren't searched, so an aura that comes by synergy isn't passed on.
    for (const ReachingEffects* effects : {&given.bonuses, &given.permanent}) {
        for (const auto& [effect, times] : *effects) {
            const Effect::Kind* kind = effect->find(aura);
            if (kind && kind->hasValue()) add(kind->text, list, times);
        }
    }
    return list;
}

}  // namespace client
