/*
 * Works out which effects reach a piece from definitions and from auras nearby, and keeps the
 * lists on the piece together with the board count they were made for. given() covers the
 * permanent effects, bonuses and synergy, and then what the piece itself emits; auras() collects
 * what its neighbours emit. auras() needs given() of other units, but given() never reads auras,
 * so a received aura is not passed on and the two cannot call each other in a circle. changes()
 * brings both up to date and tells by a number whether anything differs.
 */
#include "rules/play/effects/EffectReach.h"

#include <algorithm>
#include <cstddef>

#include "base/Split.h"
#include "rules/play/effects/EffectGivers.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// Whether a piece gets a bonus that the definition of another one, or its own, has for the board.
class BonusStrategy {
public:
    /// `bonus` is its place in the giver's list.
    bool isGranted(const ICombatObject& giverDefinition, std::size_t bonus, const Piece& giver,
                   const Piece& piece) const;

private:
    bool isConditionMet(std::string_view condition, const Piece& giver, const Piece& piece) const;
    bool isFaction(std::string_view faction, const Piece& piece) const;

    Inject<MatchContent> content_;
};

INJECTABLE(BonusStrategy)

namespace {

/// By default a bonus is for friends.
bool isForOwner(std::string_view extender, const Piece& giver, const Piece& piece) {
    const bool isFriend = giver->owner() == piece->owner();
    if (extender == "onlyEnemy") return !isFriend;
    return isFriend || extender == "enemy";
}

// Lets a definition leave out trailing entries: the bonus then takes the default side and has no
// condition.
std::string_view at(const std::vector<std::string>& list, std::size_t place) {
    return place < list.size() ? std::string_view(list[place]) : std::string_view();
}

}  // namespace

bool BonusStrategy::isGranted(const ICombatObject& giverDefinition, std::size_t bonus,
                              const Piece& giver, const Piece& piece) const {
    if (!isForOwner(at(giverDefinition.bonusExtenders, bonus), giver, piece)) return false;
    // A main base gets no bonus, not even from its own definition.
    if (content_->definition(piece).main_base) return false;
    if (bonus < giverDefinition.bonusCreatureTypes.size()) {
        const Unit* unit = content_->unit(piece);
        const std::string& type = giverDefinition.bonusCreatureTypes[bonus];
        if (!unit || std::ranges::count(unit->getCreatureTypeList(), type) == 0) return false;
    }
    return isConditionMet(at(giverDefinition.bonusConditions, bonus), giver, piece);
}

bool BonusStrategy::isConditionMet(std::string_view condition, const Piece& giver,
                                   const Piece& piece) const {
    if (condition.empty()) return true;
    if (condition == "notSelf") return giver->id() != piece->id();
    if (condition == "aura_5") {
        // This answer depends on where the pieces stand, but given() compares only the count of
        // piece changes. The mark tells the board that moves matter too; without it a kept bonus
        // could outlive a step out of reach.
        if (const BoardChanges& board = piece->boardChanges()) board->areMovesFelt = true;
        return RangeStrategy::getAoeDistance(giver, piece) <= 2;
    }
    const Unit* unit = content_->unit(piece);
    if (condition == "charge") return unit && unit->charge;
    if (condition == "awaken") return unit && !unit->awaken.empty();
    if (!condition.starts_with("faction")) return true;
    const auto parts = split(condition, '|');
    return isFaction(parts.size() > 1 ? parts[1] : std::string(), piece);
}

bool BonusStrategy::isFaction(std::string_view faction, const Piece& piece) const {
    const Spell* card = content_->card(content_->definition(piece).spell_display);
    // A piece without a card counts as neutral, and so does one whose card has no team.
    if (faction == "neutral") return !card || card->team.empty();
    return card && card->team == faction;
}

INJECTABLE(EffectReach)

namespace {

// In the order of EffectSources::Aura.
constexpr std::string_view AURAS[] = {"aura_friendly", "aura_enemy", "aura_everything"};

void renew(ReachingEffects& list, ReachingEffects now, EffectSources& sources) {
    // An equal list leaves the number of changes alone, so whoever compares that number need not
    // redo work after a board change that did not concern this piece.
    if (list == now) return;
    list = std::move(now);
    ++sources.changes;
}

}  // namespace

const BoardCounts* EffectReach::counts(const Piece& piece) const {
    // A piece that is not on the current board gets null, and its lists are then worked out at
    // every call.
    const BoardChanges& board = match_->boardChanges();
    return piece->boardChanges() == board ? board.get() : nullptr;
}

EffectSources& EffectReach::sourcesOf(const Piece& piece) {
    // Made on first use and owned by the piece, so the references returned from here last no
    // longer than the piece does.
    if (!piece->effectSources) piece->effectSources = std::make_unique<EffectSources>();
    return *piece->effectSources;
}

const EffectSources& EffectReach::given(const Piece& piece) const {
    EffectSources& sources = sourcesOf(piece);
    const BoardCounts* board = counts(piece);
    const std::uint64_t count = board ? board->pieces : EffectSources::NEVER;
    if (board && sources.givenAt == count) return sources;
    // Off the board the stamp is NEVER, so lists made there are not tied to any board count.
    sources.givenAt = count;
    const ICombatObject* definition = &content_->definition(piece);
    // The permanent effects come from the definition alone, so they are looked up again only when
    // the piece has another definition than last time.
    if (std::exchange(sources.definition, definition) != definition) {
        sources.permanent = permanent(piece);
        ++sources.changes;
    }
    renew(sources.bonuses, bonuses(piece), sources);
    renew(sources.synergy, synergy(piece), sources);
    // Has to come last, since it reads the bonuses and permanent effects renewed above. What is
    // emitted does not raise this piece's changes; it shows up in the auras of the neighbours.
    findEmitted(piece, sources);
    return sources;
}

const ReachingEffects& EffectReach::auras(const Piece& piece) const {
    EffectSources& sources = sourcesOf(piece);
    const BoardCounts* board = counts(piece);
    // Auras depend on distance, so moves count here as well as changes to the pieces; a rise in
    // either one gives a new sum.
    const std::uint64_t count = board ? board->pieces + board->moves : EffectSources::NEVER;
    if (board && sources.aurasAt == count) return sources.auras;
    sources.aurasAt = count;
    ReachingEffects auras;
    const auto append = [&](const ReachingEffects& more) {
        auras.insert(auras.end(), more.begin(), more.end());
    };
    for (const Piece& unit : emitters()) {
        // An aura reaches an area distance of 1 and never the unit that emits it.
        if (unit == piece || RangeStrategy::getAoeDistance(unit, piece) > 1) continue;
        const auto& emitted = given(unit).emitted;
        const bool isFriend = unit->owner() == piece->owner();
        // Buildings feel only the auras for everything, not those for friends or enemies.
        if (!piece->isBuilding()) {
            append(emitted[isFriend ? EffectSources::FRIENDLY : EffectSources::ENEMY]);
        }
        append(emitted[EffectSources::EVERYTHING]);
    }
    renew(sources.auras, std::move(auras), sources);
    return sources.auras;
}

std::uint64_t EffectReach::changes(const Piece& piece) const {
    // Called for its effect on the sources: it may raise the number, which is therefore read only
    // after both calls.
    auras(piece);
    return given(piece).changes;
}

const Pieces& EffectReach::emitters() const {
    return emitters_.get(match_->boardChanges(), [this] {
        Pieces units;
        std::ranges::copy_if(
            match_->boardUnits(), std::back_inserter(units), [this](const Piece& unit) {
                // A pointer to a member function, which all_of calls on each of the three lists. A
                // unit is left out when all of them are empty, so auras() measures the distance to
                // few units.
                const auto isEmpty = &ReachingEffects::empty;
                return !unit->isDead() && !std::ranges::all_of(given(unit).emitted, isEmpty);
            });
        return units;
    });
}

void EffectReach::add(std::string_view effectName, ReachingEffects& list,
                      std::int32_t times) const {
    // A name that the content does not know adds nothing. Repeats are kept as separate entries,
    // which is how the same bonus from two givers counts twice.
    if (const Effect* effect = content_->effect(effectName)) list.push_back({effect, times});
}

std::vector<std::string> EffectReach::permanentNames(const Piece& piece) const {
    return content_->definition(piece).specialValues("permaBuff");
}

ReachingEffects EffectReach::permanent(const Piece& piece) const {
    ReachingEffects list;
    for (const std::string& name : permanentNames(piece)) add(name, list);
    return list;
}

ReachingEffects EffectReach::bonuses(const Piece& piece) const {
    ReachingEffects list;
    // Buildings can give bonuses but do not receive them.
    if (piece->isBuilding()) return list;
    // Units come before buildings, each in board order. A steady order matters, because renew
    // compares the lists entry by entry.
    for (const auto* givers : {&givers_->units(), &givers_->buildings()}) {
        for (const auto& [giver, definition, forOwner] : *givers) {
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
    const ICombatObject& definition = content_->definition(piece);
    if (definition.synergy_bonus_type.empty()) return list;
    for (const Piece& unit : match_->boardUnits()) {
        // The piece does not count towards its own synergy, even if it is of the type. With three
        // other living friends of the type, the effect is listed three times.
        if (unit->isDead() || unit->id() == piece->id() || unit->owner() != piece->owner()) {
            continue;
        }
        if (content_->isOfType(unit, definition.synergy_bonus_type)) {
            add(definition.synergy_bonus_effect, list);
        }
    }
    return list;
}

void EffectReach::findEmitted(const Piece& unit, EffectSources& sources) const {
    // Emptied before the check for buildings, so that a building ends up with empty lists and not
    // with old ones.
    for (ReachingEffects& list : sources.emitted) list.clear();
    if (unit->isBuilding()) return;
    for (const PieceEffect& own : unit->getRawEffects()) {
        if (!own->isAura() || !own->isLive()) continue;
        const auto aura = std::ranges::find(AURAS, own->effect);
        if (aura == std::end(AURAS)) continue;
        // The aura's text names the effect it hands out, and its stack becomes the times: an
        // "aura_enemy" with a stack of 2 puts that effect into the second list with times 2.
        add(own->stringValue, sources.emitted[aura - std::begin(AURAS)], own->stack);
    }
    // Bonuses and permanent effects can carry auras too, so a unit may become an emitter through
    // another piece's bonus. One effect can feed several of the lists.
    for (const ReachingEffects* effects : {&sources.bonuses, &sources.permanent}) {
        for (const auto& [effect, times] : *effects) {
            if (!effect->hasAura()) continue;
            for (std::size_t aura = 0; aura < std::size(AURAS); ++aura) {
                const Effect::Kind* kind = effect->find(AURAS[aura]);
                if (kind && kind->hasValue()) add(kind->text, sources.emitted[aura], times);
            }
        }
    }
}

}  // namespace quill
