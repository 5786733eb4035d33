/*
 * Collects automatic casts as sub-actions in the order in which they were added, ready for whoever
 * runs the group. `instantUpdate`, `count` and `modifyHandler` are read at each add, so they have
 * to be set before the cards come in.
 */
#include "rules/play/triggers/EventSpellsActivateGroup.h"

#include "base/OrderedMap.h"
#include "platform/data/Numbers.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(EventSpellsActivateGroup)

void EventSpellsActivateGroup::add(std::string_view owner, std::string_view card, double multiplier,
                                   const Piece& target, const Piece& source) {
    const Piece aim = aimOf(card, owner, target);
    const auto cast = std::make_shared<SpellAction>(std::string(owner), std::string(card));
    cast->isAutomatic = cast->isSubAction = true;
    // Converted after multiplying, so that fractions count: 0.5 with a `count` of 4 gives 2.
    cast->multiplier = platform::toInt32(multiplier * count);
    if (aim) cast->target = aim->id();
    cast->instantUpdate = instantUpdate;
    cast->originalSource = source;
    // Runs when the cast is filled in but not yet in the list, so the handler has the last word on
    // its fields.
    if (modifyHandler) modifyHandler(owner, *cast, multiplier);
    list.push_back(cast);
}

Piece EventSpellsActivateGroup::aimOf(std::string_view card, std::string_view owner,
                                      const Piece& target) const {
    const SpellTargetInfo info = targets_->getTargetInfo(card);
    // For a card aimed at castles the given target is dropped and the main base of the owner or of
    // the opponent takes its place.
    if (info.type != SpellTargetInfo::TYPE_CASTLE) return target;
    const bool isEnemy = info.alignment == SpellTargetInfo::ALIGNMENT_ENEMY;
    return mainBase_->findByOwner(isEnemy ? match_->getCurrentOpponent(owner) : owner);
}

void EventSpellsActivateGroup::addFromEffectList(std::string_view owner,
                                                 const std::vector<std::string>& cards,
                                                 const Piece& target, const Piece& source,
                                                 double factor) {
    // The cards a, b, a with a factor of 3 become two casts: a with 6 and b with 3.
    OrderedMap<std::int32_t> occurrences;
    for (const std::string& card : cards) ++occurrences[card];
    for (const auto& [card, times] : occurrences) add(owner, card, times * factor, target, source);
}

}  // namespace quill
