/*
 * Adds up the cost of a card from its definition, the mods on the card in the hand and the effects
 * on the board. get passes one running cost by reference through the steps, and each step changes
 * it in place. The mods come first because some of them set the cost instead of adding to it.
 * Which later steps run depends on whether the card places a unit, places nothing, is cast with
 * "meleeCast" or is a trap.
 */
#include "rules/play/effects/CardCost.h"

#include <algorithm>

#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(CardCost)

namespace {

// Fractions are not carried over to the next step, so two changes of 0.5 need not amount to one of
// 1.
void add(std::int32_t& cost, double change) { cost = platform::toInt32(cost + change); }

/// "reduceCreatureCost,type,amount"; the amount is added.
void addForType(std::int32_t& cost, std::string_view mod, const Unit* unit) {
    // "reduceCreatureCost,dragon,-1" takes a dragon from 4 to 3. A positive amount would raise the
    // cost.
    const auto parts = split(mod, ',');
    if (parts.size() > 2 && unit && unit->hasCreatureType(parts[1])) {
        add(cost, platform::toNumber(parts[2]));
    }
}

}  // namespace

std::int32_t CardCost::get(const Spell& spell, const PlayerSpell* card,
                           std::string_view owner) const {
    std::int32_t cost = spell.cost;
    // A card that names something without a Unit gets neither the unit effects nor the spell
    // effects.
    const Unit* unit = content_->unit(spell.unitOrBuildingDisplay);
    if (card) addMods(cost, *card, unit);
    if (unit) addUnitEffects(cost, spell, *unit, owner);
    if (spell.unitOrBuildingDisplay.empty()) addSpellEffects(cost, owner);
    if (spell.hasTargetValue("meleeCast")) addOwnEffects(cost, "focusCost", owner);
    if (spell.trap) addOwnEffects(cost, "trapCost", owner);
    return std::max(0, cost);
}

void CardCost::addMods(std::int32_t& cost, const PlayerSpell& card, const Unit* unit) const {
    const bool isDragon = unit && unit->hasCreatureType("dragon");
    // This wipes out the definition's cost only. With "reduce_dragon_cost_1" as well, a free
    // dragon stands at -1, and a later increase of 1 brings it to 0.
    if (card.hasMod("rebound") || (isDragon && card.hasMod("free_dragon_one_turn"))) cost = 0;
    if (isDragon && card.hasMod("reduce_dragon_cost_1")) add(cost, -1);
    if (isDragon && card.hasMod("reduce_dragon_cost_2")) add(cost, -2);
    for (const auto& [key, value] : card.mods) {
        // Here the amount is part of the key; the mods below have it in the value and subtract it,
        // so a value of 2 turns 5 into 3.
        if (key.find("reduceCreatureCost") != key.npos) {
            addForType(cost, key, unit);
        } else if (key == "reduce_cost" || key == "reduce_cost_perma") {
            add(cost, -platform::toNumber(value));
        }
    }
}

void CardCost::addUnitEffects(std::int32_t& cost, const Spell& spell, const Unit& unit,
                              std::string_view owner) const {
    const Piece castle = mainBase_->findByOwner(owner);
    add(cost, effects_->getEffects(castle, "unitCost", EffectFilter::BASIC));
    // A unit with two types gets the castle's effects for both, on top of those for all units.
    for (const std::string& type : unit.getCreatureTypeList()) {
        add(cost, effects_->getEffects(castle, "unitCost|" + type, EffectFilter::BASIC));
    }
    if (spell.target_value == "__companion") {
        add(cost, playerEffects_->get(owner, "unitCost|companion"));
    }
    // Buildings of both sides count, through their definitions: the player's own by "unitCost",
    // the opponent's by "enemyUnitCost".
    for (const Piece& building : match_->boardBuildings()) {
        if (building->isDead()) continue;
        const bool isEnemy = building->owner() != owner;
        add(cost,
            content_->definition(building).specialValue(isEnemy ? "enemyUnitCost" : "unitCost"));
    }
}

void CardCost::addSpellEffects(std::int32_t& cost, std::string_view owner) const {
    for (const Piece& piece : match_->boardObjects()) {
        const ICombatObject& definition = content_->definition(piece);
        if (piece->isDead()) continue;
        if (piece->owner() == owner) {
            add(cost, definition.specialValue("yourSpellCost"));
        } else {
            add(cost, definition.specialValue("enemySpellCost"));
            // Effects that lie on a piece count only for the opponent's pieces; the player's own
            // change the cost through their definitions alone.
            add(cost, effects_->getEffects(piece, "enemySpellCost", EffectFilter::BASIC));
        }
    }
}

void CardCost::addOwnEffects(std::int32_t& cost, std::string_view kind,
                             std::string_view owner) const {
    // Sums the kind over the player's living pieces, so two pieces with the same effect both
    // count.
    for (const Piece& piece : match_->boardObjects()) {
        if (piece->isDead() || piece->owner() != owner) continue;
        add(cost, effects_->getEffects(piece, kind, EffectFilter::BASIC));
    }
}

}  // namespace quill
