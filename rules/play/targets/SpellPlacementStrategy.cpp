/*
 * Decides on which tiles a card may be dropped. What is the same for every tile is gathered once
 * in a Question: the side, the map, the zone named by the card's target and the tiles opened by
 * rallying units. Each tile is then put to that Question, first against a replacement point, then
 * against the target type, the board's edge, the need to hit something and last the zone.
 * UnitSpawn answers the parts that concern units. A zone also demands a free tile, while an area
 * card without one may be aimed at occupied tiles.
 */
#include "rules/play/targets/SpellPlacementStrategy.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/play/targets/CompGetAllTargets.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/content/GameMode.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// Where units come to the board, beside the places that the map has for them.
class UnitSpawn {
public:
    /// The tiles around the owner's units that others may join.
    BooleanMap2D getRallyTiles(std::string_view owner) const;
    /// Whether it is one of the map's tiles.
    bool isSpawnTile(const TileList& tiles, Tile tile) const;
    /// The rule of the hero mode.
    bool isNearCastle(std::string_view owner, Tile tile) const;

private:
    Inject<EffectsProvider> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

INJECTABLE(SpellPlacementStrategy)
INJECTABLE(UnitSpawn)

namespace {

bool isBesideOwn(const Pieces& pieces, Tile tile, std::string_view owner) {
    return std::ranges::any_of(pieces, [&](const Piece& piece) {
        return !piece->isDead() && piece->owner() == owner &&
               RangeStrategy::getRangeDistanceByPoints(piece->tile(), tile) <= 1;
    });
}

bool isAroundNamed(const Pieces& pieces, std::string_view name, Tile tile, std::string_view owner) {
    const auto isAround = [&](const Piece& piece) {
        return !piece->isDead() && piece->owner() == owner && piece->name() == name &&
               RangeStrategy::getAoeDistanceByPoints(piece->tile(), tile) <= 1;
    };
    return std::ranges::any_of(pieces, isAround);
}

}  // namespace

BooleanMap2D UnitSpawn::getRallyTiles(std::string_view owner) const {
    const bool onlyStraight = content_->flag("restrictRally");
    BooleanMap2D tiles;
    for (const Piece& unit : match_->boardUnits()) {
        if (unit->isDead() || unit->owner() != owner) continue;
        if (!(effects_->getEffects(unit, "rally", EffectFilter::BASIC) > 0)) continue;
        for (std::int32_t dx = -1; dx <= 1; ++dx) {
            for (std::int32_t dy = -1; dy <= 1; ++dy) {
                // Drops the four diagonal neighbours. The unit's own tile stays marked, and the
                // later test for a free tile has to sort it out.
                if (onlyStraight && dx != 0 && dy != 0) continue;
                // A unit at the edge has neighbours beyond the board, hence the checked setter.
                tiles.setIfValid(true, unit->x() + dx, unit->y() + dy);
            }
        }
    }
    return tiles;
}

bool UnitSpawn::isSpawnTile(const TileList& tiles, Tile tile) const {
    if (!Map::isPtInList(tile, tiles)) return false;
    // The tutorial's first unit comes where the next step expects it.
    constexpr Tile FIRST{12, 12};
    // The limit holds while turnCount is below 2, and just if 12,12 is in the list at all;
    // otherwise the whole list stays open, so that the unit still has somewhere to go.
    const bool isFirst = match_->matchData()->turnCount < 2 && tutorial_->isTutorialNumber(1);
    return !isFirst || tile == FIRST || !Map::isPtInList(FIRST, tiles);
}

bool UnitSpawn::isNearCastle(std::string_view owner, Tile tile) const {
    const GameMode* mode = content_->mode();
    const Piece castle = mainBase_->findByOwner(owner);
    // Without a mode or a castle of the owner no tile counts as near.
    if (!mode || !castle) return false;
    const Tile home = castle->tile();
    const std::int32_t distance = mode->cornerSpawn
                                      ? RangeStrategy::getAoeDistanceByPoints(tile, home)
                                      : RangeStrategy::getRangeDistanceByPoints(tile, home);
    // Settles two cases at once: a tile too far away is refused, and a near one is accepted unless
    // the mode asks for the side turned away from the enemy.
    if (distance > 1 || !mode->spawnModeOpposite) return distance <= 1;
    // Only behind the castle.
    const Piece enemy = mainBase_->findByOwner(match_->getCurrentOpponent(owner));
    // Just the columns are compared. With the castle at x 3 and the enemy's at x 20, a tile at x 2
    // passes with 18 > 17, while x 3 with 17 and x 4 with 16 fail. Without an enemy castle nothing
    // passes.
    return enemy && std::abs(tile.x - enemy->x()) > std::abs(home.x - enemy->x());
}

/// What is asked about every tile alike.
struct SpellPlacementStrategy::Question {
    // The spell, its target and the owner's name are borrowed, so a Question must not outlive the
    // call that supplied them.
    const Spell& spell;
    const SpellTargetInfo& target;
    bool isArea;
    std::string_view owner;
    // 1 or 2 once ask has filled it in for an area card; the zones rely on that to pick the
    // player's part of the map.
    std::int32_t side = 0;
    const Map* map = nullptr;
    const Zone* zone = nullptr;         // none: all tiles, whoever stands there
    std::optional<Tile> replacement;    // nowhere else
    std::optional<BooleanMap2D> rally;  // also there
};

/// A part of the board in which cards are put on free tiles.
struct SpellPlacementStrategy::Zone {
    std::string_view name;
    // A plain function pointer, so the entries capture nothing and get all they need as arguments.
    // They use the map without testing it, because allows has already refused a Question that has
    // none.
    bool (*holds)(const SpellPlacementStrategy& rules, const Question& question, Tile tile);
    bool besideUnits = false;  // also beside any unit of the player
    bool withRally = true;     // also beside those that others may join
    bool followsMode = true;   // the hero mode has a rule in place of `holds`
};

// Entries are found by name, so their order is free. One that sets no flags takes the defaults: no
// places beside units, rally tiles included, and the hero mode's rule in place of its own.
const SpellPlacementStrategy::Zone SpellPlacementStrategy::ZONES[] = {
    {"__base",
     [](auto&, auto& question, auto tile) {
         return question.map->getBuildableRect(question.side)->contains(tile);
     }},
    {"__enemy_base",
     [](auto&, auto& question, auto tile) {
         // 3 - side swaps the players: 1 becomes 2 and 2 becomes 1.
         return question.map->getBuildableRect(3 - question.side)->contains(tile);
     }},
    {"__unit",
     [](auto& rules, auto& question, auto tile) {
         return rules.units_->isSpawnTile(*question.map->getUnitSpawnRect(question.side), tile);
     }},
    {.name = "__companion",
     .holds =
         [](auto&, auto& question, auto tile) {
             // Reads the list directly, so the tutorial's rule for the first unit, which
             // isSpawnTile applies, doesn't reach companions.
             return Map::isPtInList(tile, *question.map->getUnitSpawnRect(question.side));
         },
     .besideUnits = true},
    {"__mid", [](auto&, auto& question,
                 auto tile) { return Map::isPtInList(tile, question.map->getMidRect()); }},
    {.name = "__directmid",
     .holds = [](auto&, auto&,
                 auto tile) { return Map::isPtInList(tile, Map::getDirectMidRect()); },
     .followsMode = false},
    {.name = "__teleport",
     .holds = [](auto&, auto& question,
                 auto tile) { return Map::isPtInList(tile, question.map->getTeleportRect()); },
     .withRally = false},
    {.name = "__tower",
     .holds =
         [](auto& rules, auto& question, auto tile) {
             return isBesideOwn(rules.match_->boardObjects(), tile, question.owner);
         },
     .withRally = false,
     .followsMode = false},
};

// Stands outside the table because its key is not fixed: the card's target value is itself the
// name of the pieces beside which the tile must lie.
const SpellPlacementStrategy::Zone SpellPlacementStrategy::BESIDE_NAMED = {
    .name = "",
    .holds =
        [](auto& rules, auto& question, auto tile) {
            return isAroundNamed(rules.match_->boardObjects(), question.target.value, tile,
                                 question.owner);
        },
    .withRally = false,
    .followsMode = false};

bool SpellPlacementStrategy::allows(const Spell& spell, Tile tile, std::string_view owner) const {
    // Without a current match the answer is no, and ask, which reads the match, isn't reached.
    return match_->current() && allows(ask(spell, owner), tile);
}

BooleanMap2D SpellPlacementStrategy::getTiles(const Spell& spell, std::string_view owner) const {
    BooleanMap2D tiles;
    if (!match_->current()) return tiles;
    // Built once before the loops, since the zone, the rally tiles and the replacement don't
    // depend on the tile.
    const Question question = ask(spell, owner);
    for (std::int32_t x = tiles.offsetX; x < tiles.offsetX + tiles.width; ++x) {
        for (std::int32_t y = tiles.offsetY; y < tiles.offsetY + tiles.height; ++y) {
            tiles.setFast(allows(question, {x, y}), x, y);
        }
    }
    return tiles;
}

SpellPlacementStrategy::Question SpellPlacementStrategy::ask(const Spell& spell,
                                                             std::string_view owner) const {
    Question question{.spell = spell,
                      .target = spell.target,
                      .isArea = spell.target.type == SpellTargetInfo::TYPE_AREA,
                      .owner = owner};
    // Other cards need neither map nor zone; for them allows looks at the type alone.
    if (!question.isArea) return question;
    if (spell.target.value == "__unit") question.replacement = modify_->getReplacementPoint(owner);
    const MatchData* state = match_->matchData();
    // Whoever isn't side1 counts as side 2, also when there is no match data.
    question.side = state && owner == state->side1 ? 1 : 2;
    question.map = maps_->current();
    question.zone = findZone(spell.target.value, owner);
    // Rally tiles open up for cards that bring a unit, and not in zones that exclude them.
    if (question.zone && question.zone->withRally && content_->unit(spell.unitOrBuildingDisplay)) {
        question.rally = units_->getRallyTiles(owner);
    }
    return question;
}

const SpellPlacementStrategy::Zone* SpellPlacementStrategy::findZone(std::string_view value,
                                                                     std::string_view owner) const {
    // This effect overrides whatever zone the card names, and the switch to "__tower" is then
    // skipped.
    if (platform::isOn(playerEffects_->get(owner, "teleportUnits"))) {
        value = "__teleport";
    } else if (value == "__base" || value == "__enemy_base") {
        // With this flag both base zones, the enemy's too, give way to the tiles beside the
        // player's own pieces.
        if (content_->flag("buildingsSpawnByUnits")) {
            value = "__tower";
        }
    }
    const auto* zone = std::ranges::find(ZONES, value, &Zone::name);
    if (zone != std::end(ZONES)) return zone;
    // A value that is neither a zone nor a known definition yields no zone, which leaves the whole
    // board open.
    return content_->definition(value) ? &BESIDE_NAMED : nullptr;
}

bool SpellPlacementStrategy::allows(const Question& question, Tile tile) const {
    // A replacement point comes before everything else: even mustHit and the zone are not asked.
    if (question.replacement) {
        return tile == *question.replacement && positions_->isFreeInSight(tile, question.owner);
    }
    // An immediate card may be dropped anywhere, even off the board, as the tile isn't looked at.
    if (!question.isArea) return question.target.type == SpellTargetInfo::TYPE_IMMEDIATE;
    // Must come before the zone, whose rally map is read with the unchecked getFast.
    if (!question.map || !BooleanMap2D::isValid(tile.x, tile.y)) return false;
    if (question.spell.mustHit && !hits(question, tile)) return false;
    // The test for a free tile belongs to the zone; without one a card can be aimed at a tile
    // where a piece stands.
    return !question.zone ||
           (isInZone(question, tile) && positions_->isFreeInSight(tile, question.owner));
}

bool SpellPlacementStrategy::hits(const Question& question, Tile tile) const {
    // One component that hits is enough; a card without components hits nothing and so is refused
    // everywhere.
    return std::ranges::any_of(question.spell.components, [&](const auto& component) {
        return componentTargets_->wouldHitInSight(*component, question.owner,
                                                  platform::Point(tile.x, tile.y));
    });
}

bool SpellPlacementStrategy::isInZone(const Question& question, Tile tile) const {
    const Zone& zone = *question.zone;
    if (zone.besideUnits && isBesideOwn(match_->boardUnits(), tile, question.owner)) return true;
    if (question.rally && question.rally->getFast(tile.x, tile.y)) return true;
    // Comes after the two tests above, so places beside units and rally tiles widen the hero
    // mode's rule as well.
    if (zone.followsMode && match_->isHeroMode()) return units_->isNearCastle(question.owner, tile);
    return zone.holds(*this, question, tile);
}

}  // namespace quill
