/*
 * Answers what a card may be aimed at, both for single pieces and for tiles. Questions about
 * pieces meet in isTarget(), which asks the cheap rules of the card first, then the filters, then
 * the effects that protect the target. Questions about tiles go to the placement strategy, as does
 * the tile of a piece when the card aims at an area. Nothing is stored here, so an answer holds
 * for the board as it is at that moment.
 */
#include "rules/play/targets/SpellTargetStrategy.h"

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/targets/SpellPlacementStrategy.h"
#include "rules/play/targets/SpellTargetFilters.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SpellTargetStrategy)

const SpellTargetInfo& SpellTargetStrategy::getTargetInfo(std::string_view cardName) const {
    // Static, because a reference to it leaves the method.
    static const SpellTargetInfo UNKNOWN;
    const Spell* spell = content_->card(cardName);
    return spell ? spell->target : UNKNOWN;
}

// An empty name gives no targets, while a name without a known card is judged by a default
// SpellTargetInfo.
Pieces SpellTargetStrategy::getSpellTargets(std::string_view cardName, const HandCard& card,
                                            std::string_view userId) const {
    Pieces targets;
    if (cardName.empty()) return targets;
    const Spell* spell = content_->card(cardName);
    for (const Piece& piece : match_->boardObjects()) {
        if (!piece->isDead() && isTarget(spell, card, piece, userId)) targets.push_back(piece);
    }
    return targets;
}

bool SpellTargetStrategy::canBeSpellTarget(std::string_view cardName, const HandCard& card,
                                           const Piece& target, std::string_view userId) const {
    // The caller may hold a piece that has left the board, so its id is looked up there;
    // getSpellTargets() needs no such check, as it walks the board itself.
    return !cardName.empty() && target && !target->isDead() &&
           match_->getExistingCombatObject(target->id()) &&
           isTarget(content_->card(cardName), card, target, userId);
}

bool SpellTargetStrategy::isTarget(const Spell* spell, const HandCard& card, const Piece& target,
                                   std::string_view userId) const {
    static const SpellTargetInfo ANY;
    // The id that this mod holds is refused before the card's type is looked at, so it binds
    // immediate cards too.
    const std::string* forbidden = card ? card->mods.find("forbid_target") : nullptr;
    if (forbidden && *forbidden == target->id()) return false;

    const SpellTargetInfo& info = spell ? spell->target : ANY;
    if (info.type == SpellTargetInfo::TYPE_IMMEDIATE) return true;
    // For an area, the tile under the piece decides; alignment, filters and immunity are not asked
    // here.
    if (info.type == SpellTargetInfo::TYPE_AREA) {
        return placement_->allows(*spell, target->tile(), userId);
    }
    // Only the opposite alignment refuses: an own piece fails for ALIGNMENT_ENEMY, and a piece of
    // anybody else for ALIGNMENT_FRIEND. Other values let both through.
    const bool isOwn = target->owner() == userId;
    if (info.alignment == (isOwn ? SpellTargetInfo::ALIGNMENT_ENEMY  //
                                 : SpellTargetInfo::ALIGNMENT_FRIEND)) {
        return false;
    }
    return isOfKind(info, target) && filters_->pass(target, info.filters, userId) &&
           !isImmune(target, isOwn);
}

// The last line lets units and buildings pass but not the main base; a type that isn't named here
// takes any piece.
bool SpellTargetStrategy::isOfKind(const SpellTargetInfo& info, const Piece& target) const {
    if (info.type == SpellTargetInfo::TYPE_UNIT) return !target->isBuilding();
    if (info.type == SpellTargetInfo::TYPE_BUILDING) return target->isBuilding();
    const bool isCastle = content_->definition(target).main_base;
    if (info.type == SpellTargetInfo::TYPE_CASTLE) return isCastle;
    return info.type != SpellTargetInfo::TYPE_UNIT_OR_SUMMONED_BUILDING || !isCastle;
}

// "spellImmune" also keeps off the cards of the piece's own player, the other three just those of
// others.
bool SpellTargetStrategy::isImmune(const Piece& target, bool isOwn) const {
    const auto has = [&](const char* kind) { return effects_->has(target, kind); };
    return has("spellImmune") || (!isOwn && (has("stealth2") || has("deflect") || has("immunity")));
}

bool SpellTargetStrategy::canBeSpellAreaTarget(std::string_view cardName, Tile tile,
                                               std::string_view owner) const {
    const Spell* spell = content_->card(cardName);
    return spell && placement_->allows(*spell, tile, owner);
}

BooleanMap2D SpellTargetStrategy::getAreaTargets(std::string_view cardName,
                                                 std::string_view owner) const {
    const Spell* spell = content_->card(cardName);
    return spell ? placement_->getTiles(*spell, owner) : BooleanMap2D();
}

}  // namespace quill
