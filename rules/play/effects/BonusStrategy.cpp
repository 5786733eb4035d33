/*
 * Decides whether one bonus of a giver's definition applies to a given piece. isGranted runs the
 * checks in turn, and the first that fails refuses the bonus: side, main base, creature type, then
 * the named condition. The definition keeps these settings in lists that run parallel to its
 * bonuses, so the same index reads them all. Nothing is stored, so the answer holds only for the
 * board as it is now.
 */
#include "rules/play/effects/BonusStrategy.h"

#include <algorithm>

#include "base/Split.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(BonusStrategy)

namespace {

/// By default a bonus is for friends.
bool isForOwner(std::string_view extender, const Piece& giver, const Piece& piece) {
    // "enemy" adds the other side to the friends, while "onlyEnemy" leaves the friends out.
    const bool isFriend = giver->owner() == piece->owner();
    if (extender == "onlyEnemy") return !isFriend;
    return isFriend || extender == "enemy";
}

std::string_view at(const std::vector<std::string>& list, std::size_t place) {
    // The lists may be shorter than the bonuses. A missing entry reads as empty, which means
    // friends only for an extender and no restriction for a condition.
    return place < list.size() ? std::string_view(list[place]) : std::string_view();
}

}  // namespace

bool BonusStrategy::isGranted(const ICombatObject& giverDefinition, std::size_t bonus,
                              const Piece& giver, const Piece& piece) const {
    if (!isForOwner(at(giverDefinition.bonusExtenders, bonus), giver, piece)) return false;
    if (content_->definition(piece).main_base) return false;
    // Past the end of the list any type will do. With an entry, a piece that has no Unit is
    // refused.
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
    // The limit is an area distance of 2, whatever the name says.
    if (condition == "aura_5") return RangeStrategy::getAoeDistance(giver, piece) <= 2;
    const Unit* unit = content_->unit(piece);
    if (condition == "charge") return unit && unit->charge;
    if (condition == "awaken") return unit && !unit->awaken.empty();
    // An unknown condition grants the bonus.
    if (!condition.starts_with("faction")) return true;
    // "faction|neutral" gives "neutral" as the second part.
    const auto parts = split(condition, '|');
    return isFaction(parts.size() > 1 ? parts[1] : std::string(), piece);
}

bool BonusStrategy::isFaction(std::string_view faction, const Piece& piece) const {
    const Spell* card = content_->card(content_->definition(piece).spell_display);
    if (faction == "neutral") return !card || card->team.empty();
    return card && card->team == faction;
}

}  // namespace quill
