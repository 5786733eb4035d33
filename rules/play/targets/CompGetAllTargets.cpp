/*
 * Turns the target settings of a spell component into pieces. For a running cast, getAllTargets
 * settles the primary target by aim, magnet or draw, lets collect gather what passes the filter,
 * and adds the hits to the action's list of earlier targets, which later components can read.
 * wouldHit and wouldHitInSight put the same filter to use in advance and record no hits. Random
 * choices follow lists that the match data keeps by turn, so their order decides, and used entries
 * have to be removed after a draw.
 */
#include "rules/play/targets/CompGetAllTargets.h"

#include <algorithm>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/targets/ChainSpellHelper.h"
#include "rules/play/targets/SpellComponentTargetStrategy.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(CompGetAllTargets)

/// Which pieces a component takes, and on whose behalf.
struct CompGetAllTargets::Filter {
    // A reference, so the data must outlive the filter. Filters are therefore built for the length
    // of one call.
    const SpellComponentTargetData& data;
    std::string_view owner;
    Piece original;                                      // at which the card was aimed
    Piece primary;                                       // around which the component acts
    const std::vector<std::string>* previous = nullptr;  // whom earlier components hit

    // Without an area, every place counts as covered. With one, getFast is asked only about
    // coordinates that isValid has accepted, so a piece outside the map is simply not covered.
    bool covers(const Piece& piece) const {
        return !data.area || (data.area->isValid(piece->x(), piece->y()) &&
                              data.area->getFast(piece->x(), piece->y()));
    }
};

// With previous_list set, neither the aim nor the filter plays a part: the earlier targets that
// still live are taken again. Without an action there is no such list, so that case gives no
// targets, and in general nothing is recorded.
CompGetAllTargets::Result CompGetAllTargets::getAllTargets(const SpellComponent& component,
                                                           std::string_view owner,
                                                           std::string_view targetId,
                                                           SpellAction* action) const {
    Result result;
    if (component.targetCacheData.previous_list) {
        result.targets = collectPrevious(action);
    } else {
        result = find(component, owner, targetId, action);
    }
    if (!action) return result;
    auto& previous = action->previousCompTargets;
    for (const Piece& piece : result.targets) {
        // Ids are kept once, in the order of their first hit. If a and b are noted and b and c are
        // hit now, the list becomes a, b, c.
        if (std::ranges::count(previous, piece->id()) == 0) previous.push_back(piece->id());
    }
    return result;
}

Pieces CompGetAllTargets::collectPrevious(const SpellAction* action) const {
    Pieces pieces;
    if (!action) return pieces;
    for (const std::string& id : action->previousCompTargets) {
        const Piece piece = match_->getExistingCombatObject(id);
        if (piece && !piece->isDead()) pieces.push_back(piece);
    }
    return pieces;
}

CompGetAllTargets::Result CompGetAllTargets::find(const SpellComponent& component,
                                                  std::string_view owner, std::string_view targetId,
                                                  const SpellAction* action) const {
    const SpellComponentTargetData& flags = component.targetCacheData;
    std::string primaryId(targetId);
    Piece original = match_->getTargetFromAction(action, targetId);
    // The magnet replaces the aim by a castle. If no castle is found, the aim is dropped as well
    // instead of falling back on targetId.
    if (flags.castleMagnet) {
        original = castleFor(flags, owner);
        primaryId = original ? original->id() : std::string();
    }
    if (flags.random) {
        RandomOptions options;
        // Without unique this list stays empty, and a piece that was hit before can be drawn
        // again.
        if (flags.unique && action) options.previousCompTargets = action->previousCompTargets;
        primaryId = getRandomTargetId(owner, original, flags, options);
        if (primaryId.empty()) return {};
        removeTargetFromRandomList(primaryId);
    }
    // Asked for only now, because the data depends on the primary target, which the magnet or the
    // draw may just have changed.
    const SpellComponentTargetData data = targets_->getFromAction(component, action, primaryId);
    const Pieces targets = collect({.data = data,
                                    .owner = owner,
                                    .original = original,
                                    .primary = match_->getTargetFromAction(action, primaryId),
                                    .previous = action ? &action->previousCompTargets : nullptr});
    return {targets, primaryId};
}

// The modes have an order of precedence: castle, area of one tile, chain, draw within the area,
// whole board. The first that fits decides. Outside the castle mode, a piece has to pass both
// isTarget and covers.
Pieces CompGetAllTargets::collect(const Filter& filter) const {
    const SpellComponentTargetData& data = filter.data;
    Pieces pieces;
    if (data.autoTargetCastle) {
        const Piece castle = castleFor(data, filter.owner);
        // The castle doesn't go through isTarget, so the flags for kind, health or earlier hits
        // don't hold it back. It just has to be alive.
        if (castle && !castle->isDead()) pieces.push_back(castle);
        return pieces;
    }
    const auto add = [&](const Piece& piece) {
        if (isTarget(filter, piece) && filter.covers(piece)) pieces.push_back(piece);
    };
    // The primary piece alone is looked at here, without a walk over the board. It can still fail
    // the filter, and then nobody is hit.
    if (filter.primary && data.area && data.area->count() == 1) {
        if (match_->isOnBoard(filter.primary)) add(filter.primary);
    } else if (data.chain) {
        if (!filter.primary) return pieces;
        for (const Piece& piece :
             chains_->execute(filter.owner, filter.primary).getInstanceList()) {
            // The filter comes after the chain was followed. A piece that is refused here has
            // still passed the chain on to its neighbours.
            if (match_->isOnBoard(piece)) add(piece);
        }
    } else if (data.random_area) {
        return drawInArea(filter);
    } else {
        std::ranges::for_each(match_->boardObjects(), add);
    }
    return pieces;
}

// Hits one piece at most. limitArea makes the draw respect the area around the primary target, and
// the drawn id is removed so that the next draw doesn't start with it again.
Pieces CompGetAllTargets::drawInArea(const Filter& filter) const {
    const std::string id =
        getRandomTargetId(filter.owner, filter.original, filter.data, {.limitArea = true});
    if (id.empty()) return {};
    removeTargetFromRandomList(id);
    return {match_->getExistingCombatObject(id)};
}

// The enemy flag alone decides the side: if friendly is set as well, it is still the opponent's
// castle.
Piece CompGetAllTargets::castleFor(const SpellComponentTargetData& data,
                                   std::string_view owner) const {
    return mainBase_->findByOwner(data.enemy ? match_->getCurrentOpponent(owner)
                                             : std::string(owner));
}

bool CompGetAllTargets::isTarget(const Filter& filter, const Piece& piece) const {
    const SpellComponentTargetData& data = filter.data;
    if (piece->isDead()) return false;
    if (data.excludePrimary && piece == filter.primary) return false;
    if (data.excludeOriginal && piece == filter.original) return false;
    // The two flags are separate permissions: with both set, pieces of either side pass, and with
    // neither, nobody does.
    if (!(piece->owner() == filter.owner ? data.friendly : data.enemy)) return false;
    if (data.unique && filter.previous && std::ranges::count(*filter.previous, piece->id())) {
        return false;
    }
    return isOfKind(data, piece) && isAsAsked(data, piece);
}

// Units, main bases and other buildings have a flag each. A main base needs castle, and the
// buildings flag doesn't let it through.
bool CompGetAllTargets::isOfKind(const SpellComponentTargetData& data, const Piece& piece) const {
    if (!piece->isBuilding()) return data.units;
    return content_->definition(piece).main_base ? data.castle : data.buildings;
}

bool CompGetAllTargets::isAsAsked(const SpellComponentTargetData& data, const Piece& piece) const {
    if (data.stealthed && !effects_->has(piece, "stealth2")) {
        return false;
    }
    if (!data.creatureType.empty() && !content_->isOfType(piece, data.creatureType)) return false;
    if (!data.creatureName.empty() && piece->name() != data.creatureName) return false;
    // Full health is not injured: with a maximum of 5, a piece at 4 passes and a piece at 5 fails.
    if (data.injured && piece->health() >= attributes_->maxHealth(piece)) return false;
    if (!data.statHealth) return true;
    // The other way round than in the filters of cards.
    if (data.statHealthType == "min") return piece->health() <= data.statHealthValue;
    // For a value of 3, "min" takes pieces with 3 or less and "max" those with 3 or more. Any
    // other type asks for exactly 3.
    if (data.statHealthType == "max") return piece->health() >= data.statHealthValue;
    return piece->health() == data.statHealthValue;
}

bool CompGetAllTargets::wouldHit(const SpellComponent& component, std::string_view owner,
                                 std::optional<platform::Point> point) const {
    const SpellComponentTargetData& flags = component.targetCacheData;
    // Earlier targets are known only from a running action, and there is none here.
    if (flags.previous_list) return false;
    // The id is looked at but stays in the list, so asking in advance doesn't change the later
    // draw. The point plays no part in this case.
    if (flags.random || flags.random_area) return !getRandomTargetId(owner, {}, flags, {}).empty();
    return !foresee(component, owner, point).empty();
}

// Stricter than a mere hit: if the foreseen pieces are all hidden units, the answer is false.
bool CompGetAllTargets::wouldHitInSight(const SpellComponent& component, std::string_view owner,
                                        platform::Point point) const {
    return std::ranges::any_of(foresee(component, owner, point), [this](const Piece& piece) {
        return !stealth_->isHiddenUnit(piece);
    });
}

Pieces CompGetAllTargets::foresee(const SpellComponent& component, std::string_view owner,
                                  std::optional<platform::Point> point) const {
    const Piece magnet = getMagnetTarget(owner, component);
    // The castle wins over the given point, and it also supplies one when none was given.
    if (magnet) point = platform::Point(magnet->x(), magnet->y());
    SpellComponentTargetData data = targets_->getTargetData(component, point);
    // Without a point the area has no place. Once it is dropped, covers accepts every tile, so
    // pieces are judged by the filter's other rules alone.
    if (!point) data.area.reset();
    return collect({.data = data, .owner = owner, .original = magnet, .primary = magnet});
}

TileList CompGetAllTargets::getAreaPoints(const SpellComponent& component,
                                          platform::Point point) const {
    const SpellComponentTargetData data = targets_->getTargetData(component, point);
    // A component without an area starts from an empty map and gives no tiles, unless everywhere
    // fills it.
    BooleanMap2D area = data.area.value_or(BooleanMap2D());
    if (data.everywhere) area.setAll(true);
    TileList tiles;
    area.forEachTrue([&](std::int32_t x, std::int32_t y) { tiles.push_back({x, y}); });
    return tiles;
}

// Tries the listed ids in their order, then the pieces in board order, and gives an empty string
// if nobody fits. The same list and board thus lead to the same piece. Removing the id is left to
// the caller, since forecasts come here too.
std::string CompGetAllTargets::getRandomTargetId(std::string_view owner,
                                                 const Piece& originalTarget,
                                                 const SpellComponentTargetData& data,
                                                 const RandomOptions& options) const {
    // No piece is the primary one before it is drawn: until then that is the card's own target.
    const Filter filter{.data = data,
                        .owner = owner,
                        .original = originalTarget,
                        .primary = originalTarget,
                        .previous = &options.previousCompTargets};
    const auto canBeDrawn = [&](const Piece& piece) {
        // Unless limitArea is set, the area is ignored: in find it is settled only after the draw,
        // for the piece that was drawn.
        return isTarget(filter, piece) && (!options.limitArea || filter.covers(piece));
    };
    for (const std::string& id : getRandomTargetSourceList()) {
        const Piece piece = match_->getExistingCombatObject(id);
        if (piece && canBeDrawn(piece)) return id;
    }
    const Pieces& pieces = match_->boardObjects();
    const auto found = std::ranges::find_if(pieces, canBeDrawn);
    return found == pieces.end() ? std::string() : (*found)->id();
}

Piece CompGetAllTargets::getMagnetTarget(std::string_view owner,
                                         const SpellComponent& component) const {
    const SpellComponentTargetData& flags = component.targetCacheData;
    return flags.castleMagnet ? castleFor(flags, owner) : nullptr;
}

// Empty when there is no first target, since the chain helper needs a piece to start from.
std::optional<ChainDisplayData> CompGetAllTargets::getChainAnimationData(std::string_view owner,
                                                                         const Piece& target,
                                                                         const Pieces& hit) const {
    if (!target) return {};
    return chains_->getForAnimation(owner, target, hit);
}

// Returns the stored list itself and not a copy. Erasing from it changes the match state, although
// this method is const.
std::vector<std::string>& CompGetAllTargets::getRandomTargetSourceList() const {
    MatchData& state = *match_->matchData();
    return state.getRandomEnemyList(state.turnCount);
}

std::vector<std::int32_t>& CompGetAllTargets::getRandomCardSourceList() const {
    MatchData& state = *match_->matchData();
    return state.getRandomCardList(state.turnCount);
}

// An id that isn't listed is ignored. That happens when getRandomTargetId had to fall back on the
// board order.
void CompGetAllTargets::removeTargetFromRandomList(std::string_view id) const {
    auto& ids = getRandomTargetSourceList();
    const auto found = std::ranges::find(ids, id);
    if (found != ids.end()) ids.erase(found);
}

// Places count from 1, and the first one that fits the hand is taken: with three cards and the
// list 5, 2, 1 the result is 2.
std::int32_t CompGetAllTargets::getRandomCardOrdinal(std::string_view owner) const {
    const auto size = static_cast<std::int32_t>(match_->getSpells(owner).size());
    for (const std::int32_t place : getRandomCardSourceList()) {
        if (place <= size) return place;
    }
    // If no listed place fits, the first card serves. For an empty hand this gives 0, which is no
    // card's place.
    return std::min(size, 1);
}

/// Always the first entry, also when a later one was taken.
void CompGetAllTargets::removeFromRandomCardList() const {
    auto& places = getRandomCardSourceList();
    if (!places.empty()) places.erase(places.begin());
}

}  // namespace quill
