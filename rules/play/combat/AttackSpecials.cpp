/*
 * Widens a strike by the attacker's special effects before the damage is applied. Each area effect
 * reads its strength from the attacker, stops early if that is off, and adds hits for further
 * enemies to the strike's damage group. At the end spiritLink() may fold the whole group into a
 * single hit on one piece of the struck side.
 */
#include "rules/play/combat/AttackSpecials.h"

#include "platform/data/Numbers.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/ModifyDamage.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/specials/AttackLine.h"
#include "rules/state/actions/Strike.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

INJECTABLE(AttackSpecials)

namespace {

bool isFurtherVictim(const Strike& strike, const Piece& piece) {
    // The main target is left out, so an area around it adds hits for its neighbours only; dead
    // pieces and the attacker's own side are spared too.
    return piece != strike.struck && piece != strike.striking && !piece->isDead() &&
           piece->owner() != strike.striking->owner();
}

bool contains(const TileList& tiles, Tile tile) {
    return std::ranges::find(tiles, tile) != tiles.end();
}

}  // namespace

void AttackSpecials::execute(const Strike& strike) const {
    aoeDamage(strike);
    whirlwind(strike);
    pierce(strike);
    thunder(strike);
    // Must stay last: it sums the hits that the four effects before it have added, and a hit added
    // later would escape the redirect.
    spiritLink(strike);
}

double AttackSpecials::strength(const Strike& strike, std::string_view kind) const {
    return effects_->getEffects(strike.striking, kind);
}

void AttackSpecials::hitAll(const Strike& strike, const std::function<bool(Tile)>& reaches,
                            const std::function<std::int32_t(const Piece&)>& damage) const {
    for (const Piece& piece : match_->getCombatObjects()) {
        // Each effect adds its own hits, so a piece within reach of two effects is passed to add()
        // twice.
        if (isFurtherVictim(strike, piece) && reaches(piece->tile())) {
            strike.damage->add(piece, damage(piece));
        }
    }
}

void AttackSpecials::hitAll(const Strike& strike, const std::function<bool(Tile)>& reaches,
                            double multi) const {
    hitAll(strike, reaches, [&](const Piece& victim) {
        return damage_->getAreaDamage(strike.striking, victim, platform::toInt32(multi));
    });
}

// All around the target.
void AttackSpecials::aoeDamage(const Strike& strike) const {
    const double aoe = strength(strike, "aoe");
    const std::int32_t flat = platform::toInt32(strength(strike, "explosive_flat"));
    // Either effect alone is enough to go on; with only explosive_flat, the blow below is 0.
    if (!platform::isOn(aoe) && flat == 0) return;
    const auto isAround = [&](Tile tile) {
        // Distance 0 needs no exclusion here, because isFurtherVictim() already drops the struck
        // piece.
        return RangeStrategy::getAoeDistanceByPoints(tile, strike.struck->tile()) <= 1;
    };
    hitAll(strike, isAround, [&](const Piece& victim) {
        const std::int32_t blow =
            platform::isOn(aoe)
                ? damage_->getAreaDamage(strike.striking, victim, platform::toInt32(aoe))
                : 0;
        // Both parts become one hit: a blow of 3 and an explosion of 2 are added as 5.
        return blow + explosion(strike, victim, flat);
    });
}

// An attacker with both kinds of damage does the flat damage twice.
std::int32_t AttackSpecials::explosion(const Strike& strike, const Piece& victim,
                                       std::int32_t damage) const {
    const ICombatObject& definition = content_->definition(strike.striking);
    if (damage == 0) return 0;
    // The attacker's definition only picks the kind of damage; its attack value doesn't enter.
    // With neither kind set, both amounts are 0.
    return formula_->modifyForTargetOnly({.magic = definition.magic_damage ? damage : 0,
                                          .physical = definition.physical_damage ? damage : 0},
                                         victim);
}

// All around the attacker.
void AttackSpecials::whirlwind(const Strike& strike) const {
    const double multi = strength(strike, "whirlwind");
    if (!platform::isOn(multi)) return;
    const auto isAround = [&](Tile tile) {
        return RangeStrategy::getAoeDistanceByPoints(tile, strike.striking->tile()) == 1;
    };
    hitAll(strike, isAround, multi);
}

// Some tiles behind the target.
void AttackSpecials::pierce(const Strike& strike) const {
    const std::int32_t distance = platform::toInt32(strength(strike, "pierce"));
    if (distance == 0) return;
    const Tile step = AttackLine::straight(strike.striking->tile(), strike.struck->tile());
    // A zero step gives no direction to follow, so nothing is pierced.
    if (step == Tile{}) return;
    TileList tiles;
    // Counting starts at 1, the tile just beyond the target: a distance of 2 takes the tiles 1 and
    // 2 steps on. The board's width caps the loop, however large the effect value is.
    for (std::int32_t i = 1; i <= std::min(distance, BooleanMap2D::width); ++i) {
        tiles.push_back(AttackLine::along(strike.struck->tile(), step, i));
    }
    for (const Tile tile : AttackLine::inOrder(tiles)) {
        const Piece victim = index_->getOccupant(tile.x, tile.y);
        if (!victim || !isFurtherVictim(strike, victim)) continue;
        // The effect's value is a length, not a multiplier, so the damage uses the default
        // multiplier of 1.
        strike.damage->add(victim, damage_->getAreaDamage(strike.striking, victim));
    }
}

// To both sides of the target, and the three tiles behind.
void AttackSpecials::thunder(const Strike& strike) const {
    const double multi = strength(strike, "thunder");
    if (!platform::isOn(multi)) return;
    const Tile target = strike.struck->tile();
    const Tile step = AttackLine::straight(strike.striking->tile(), target);
    // References into the strike's damage group: the tiles are stored there as well as used to
    // find victims.
    TileList& beside = strike.damage->thunderstrikeTiles1;
    TileList& behind = strike.damage->thunderstrikeTiles2;
    // Set before the direction is checked: without a straight line, the target's tile alone is
    // recorded and nobody further is hit.
    beside = {target};
    if (step == Tile{}) return;
    beside = AttackLine::across(target, step);
    // One step beyond the target, then across, so the second row lies parallel to the first.
    behind = AttackLine::across(AttackLine::along(target, step, 1), step);
    hitAll(
        strike, [&](Tile tile) { return contains(beside, tile) || contains(behind, tile); }, multi);
}

// One friend of the target takes it all.
void AttackSpecials::spiritLink(const Strike& strike) const {
    const Piece redirect = findRedirect(strike);
    if (!redirect) return;
    std::int32_t total = 0;
    TileList tiles;
    // Total and tiles must be taken before reset(), while the hits are still there: hits of 3, 2
    // and 1 become one hit of 6.
    for (const DamageInstance& hit : strike.damage->all()) {
        total += hit.damage;
        tiles.push_back(hit.piece->tile());
    }
    // The redirect may already be among those hit, so its tile is added only when missing.
    if (!contains(tiles, redirect->tile())) tiles.push_back(redirect->tile());
    strike.damage->reset();
    strike.damage->add(redirect, total);
    strike.damage->spiritLinkTiles = tiles;
}

Piece AttackSpecials::findRedirect(const Strike& strike) const {
    // The first living match in board order wins, and the struck piece itself can be that match.
    for (const Piece& piece : match_->boardObjects()) {
        if (piece->isDead() || piece->owner() != strike.struck->owner()) continue;
        if (effects_->has(piece, "spirit_link")) {
            return piece;
        }
    }
    return nullptr;
}

}  // namespace quill
