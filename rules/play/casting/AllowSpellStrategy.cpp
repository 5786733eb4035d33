/*
 * Decides whether the local player can play a given hand card at this moment, and if not, why.
 * AllowSpellStrategy looks up the card's Spell by name and judges gold and targets; CardNeeds
 * judges the restriction strings and the components of cards that aren't aimed at a piece. check()
 * puts the questions in a fixed order and returns the first refusal, so that order decides which
 * reason is given when several apply. The three single questions dereference the card at once,
 * while check() also accepts a null one.
 */
#include "rules/play/casting/AllowSpellStrategy.h"

#include <algorithm>

#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/hand/MaxGoldStrategy.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/spells/SpellBaseDamageStrategy.h"
#include "rules/play/targets/CompGetAllTargets.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MapDimensionsStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Whether what a card needs is there.
class CardNeeds {
public:
    /// Its own conditions.
    bool areMet(const Spell& spell) const;
    /// For cards that aren't aimed at a piece: whether the component could do anything.
    bool hasWork(const SpellComponent& component, std::string_view owner, bool isArea) const;

private:
    bool canDiscard(const Spell& spell) const;
    // Judges one entry of the restrictions list, such as "requireUnitType|x|3".
    bool holds(std::string_view restriction) const;

    Inject<CompGetAllTargets> componentTargets_;
    Inject<CurrentPlayer> player_;
    Inject<MapDimensionsStrategy> dimensions_;
    Inject<MatchModel> match_;
    Inject<MaxGoldStrategy> maxGold_;
    Inject<ModifySpellModel> modify_;
    Inject<SpellBaseDamageStrategy> values_;
};

INJECTABLE(AllowSpellStrategy)
INJECTABLE(CardNeeds)

namespace {

/// Cards of these handlers need somebody to act on; the others always have something to do.
constexpr std::string_view NEED_TARGETS[] = {"EffectSpell", "FearSpell", "DamageSpell", "HealSpell",
                                             "KnockbackSpell"};

}  // namespace

// A name without a Spell passes here, since there are no conditions to fail. hasTargets() and
// hasCost() answer false for the same card, so check() still refuses it.
bool AllowSpellStrategy::isPassRestrictions(const HandCard& card) const {
    const Spell* spell = content_->card(card->name);
    return !spell || needs_->areMet(*spell);
}

bool CardNeeds::areMet(const Spell& spell) const {
    // Restrictions are separated by commas and all must hold. An empty list passes, because
    // holds() also accepts an empty item.
    return canDiscard(spell) &&
           std::ranges::all_of(split(spell.restrictions, ','),
                               [&](const std::string& item) { return holds(item); });
}

/// Some cards cost others of the hand, beside themselves.
bool CardNeeds::canDiscard(const Spell& spell) const {
    // The card being played is still in the hand when this is asked, hence the strict comparison:
    // with a discard of 2 the hand must hold at least 3 cards.
    return spell.discard == 0 ||
           std::ssize(match_->getSpells(player_->id())) > std::ptrdiff_t(spell.discard);
}

bool CardNeeds::holds(std::string_view restriction) const {
    auto parts = split(restriction, '|');
    // Guarantees that parts[1] and parts[2] exist, as empty strings where the restriction leaves
    // them out.
    parts.resize(3);
    // At least one piece of the type is demanded, even if the number given is zero or negative:
    // "requireUnitType|x|3" needs three, "requireUnitType|x|0" needs one.
    if (restriction.starts_with("requireUnitType")) {
        return values_->countOfType(parts[1], player_->id()) >=
               std::max(platform::toInt32(parts[2]), 1);
    }
    if (restriction.starts_with("requireSacrificeFromTurn")) {
        // The argument counts turns back from the present one: on turn 7,
        // "requireSacrificeFromTurn|1" asks for a record of turn 6.
        const MatchData& state = *match_->matchData();
        return state.hasSacrificeRecord(player_->id(),
                                        state.turnCount - platform::toInt32(parts[1]));
    }
    // What asks for these could do nothing at all without them.
    if (restriction == "requireAttack") return modify_->getPreviousAttackDamage() > 0;
    if (restriction == "requireDeath") return modify_->getDeathCountForCurrentPlayer() > 0;
    if (restriction == "requireRisingIncome") return !maxGold_->isAtHighestLevel(player_->id());
    // A restriction that matches none of the above counts as met and so doesn't block the card.
    return true;
}

bool AllowSpellStrategy::hasTargets(const HandCard& card) const {
    const Spell* spell = content_->card(card->name);
    if (!spell) return false;
    const std::string owner = player_->id();
    // Cards aimed at a piece need at least one valid target; their components aren't looked at.
    if (spell->target.isCombatTargetType()) {
        return !targets_->getSpellTargets(card->name, card, owner).empty();
    }
    const bool isArea = spell->target.type == SpellTargetInfo::TYPE_AREA;
    // Any other target type is refused here. For the two that remain, one component with work is
    // enough, and a card without components has none.
    if (!isArea && spell->target.type != SpellTargetInfo::TYPE_IMMEDIATE) return false;
    return std::ranges::any_of(spell->components, [&](const auto& component) {
        return needs_->hasWork(*component, owner, isArea);
    });
}

bool CardNeeds::hasWork(const SpellComponent& component, std::string_view owner,
                        bool isArea) const {
    // The special cases come first, because their answer depends on a count of deaths or treasure
    // and not on who would be hit. Below them, an early true means that the component needs nobody
    // to act on.
    const std::string& handler = component.handler;
    if (isArea && handler == "SummonSpell" && component.hasModifier("died_this_turn")) {
        return modify_->getDeathCountForCurrentPlayer() > 0;
    }
    if (!isArea && handler == "DrawCardSpell" && component.command == "perTreasure") {
        return match_->getTreasureAmount(owner) != 0;
    }
    // Of the cards for a place only those of effects are kept for when they hit somebody.
    if (isArea ? handler != "EffectSpell" : std::ranges::count(NEED_TARGETS, handler) == 0) {
        return true;
    }
    // An effect or a fear laid on a player needs no piece on the board, so the search for targets
    // is skipped.
    const bool isForPlayer = component.targets == "player" || component.targets == "enemyPlayer";
    if (isForPlayer && (handler == "EffectSpell" || handler == "FearSpell")) return true;
    // A card that acts at once is judged from the middle of the map. For an area card no place has
    // been chosen yet, so the centre stays empty.
    std::optional<platform::Point> centre;
    if (!isArea) centre = dimensions_->getMapCenter();
    return componentTargets_->wouldHit(component, owner, centre);
}

bool AllowSpellStrategy::hasCost(const HandCard& card) const {
    const Spell* spell = content_->card(card->name);
    const std::string player = player_->id();
    // The card itself goes into the calculation beside its Spell, so the price is that of this one
    // card and not just the printed one.
    return spell && resources_->goldCheck(player, attributes_->cost(*spell, card.get(), player));
}

std::optional<Refusal> AllowSpellStrategy::check(const HandCard& card) const {
    const Spell* spell = card ? content_->card(card->name) : nullptr;
    if (!spell) return Refusal::NOT_NOW;
    if (!hasCost(card)) return Refusal::TOO_DEAR;
    if (!hasTargets(card)) {
        // The "meleeCast" filter only selects the wording of the refusal; the card is refused
        // either way.
        return std::ranges::count(spell->target.filters, "meleeCast") > 0
                   ? Refusal::NOBODY_BESIDE_ENEMY
                   : Refusal::NOBODY_TO_AIM_AT;
    }
    if (!isPassRestrictions(card)) return Refusal::CONDITIONS_UNMET;
    // Asked last, when the card is known to be affordable, to have work and to meet its
    // conditions. What remains is whether any place on the map would take it; mustHit decides if
    // the lack of one is blamed on missing targets or missing room.
    if (spell->target.type == SpellTargetInfo::TYPE_AREA &&
        targets_->getAreaTargets(card->name, player_->id()).count() == 0) {
        return spell->mustHit ? Refusal::NOBODY_TO_AIM_AT : Refusal::NO_ROOM;
    }
    return {};
}

}  // namespace quill
