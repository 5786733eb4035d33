/*
 * Fills a fresh cast group with the cards, equal ones merged, and awaits its casts; an empty list
 * ends before a group is fetched.
 */
#include "rules/play/triggers/ExecuteSpellsFromList.h"

#include "rules/play/triggers/ActivateEventSpells.h"

namespace quill {

INJECTABLE(ExecuteSpellsFromList)

Chain<> ExecuteSpellsFromList::execute(std::string owner, Piece target,
                                       std::vector<std::string> cards) {
    if (cards.empty()) co_return;
    const CastGroup group = casts_->getGroup();
    group->addFromEffectList(owner, cards, target);
    co_await casts_->executeAndRelease(group);
}

}  // namespace quill
