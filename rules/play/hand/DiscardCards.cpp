/*
 * Discards random cards one at a time. Each round reads the hand anew, since the one before may
 * have shortened it.
 */
#include "rules/play/hand/DiscardCards.h"

#include "rules/play/targets/CompGetAllTargets.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"

namespace quill {

INJECTABLE(DiscardCards)

Chain<> DiscardCards::discardRandom(std::string forUser, std::int32_t amount) {
    for (; amount > 0; --amount) co_await discardOne(forUser);
}

Chain<> DiscardCards::discardOne(std::string forUser) {
    const auto hand = match_->getSpells(forUser);
    const std::int32_t place = chance_->getRandomCardOrdinal(forUser);
    // Places count from 1, so place 3 is hand[2]. A place outside the hand ends the round without
    // a discard.
    if (place <= 0 || place > std::int32_t(hand.size())) co_return;
    const HandCard card = hand[place - 1];
    match_->removeSpell(forUser, card, false);
    chance_->removeFromRandomCardList();
    co_await Pause{0.5};
    send(SpellEvent::DISCARDED, {.card = card});
    co_await Pause{0.5};
}

}  // namespace quill
