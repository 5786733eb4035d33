/*
 * Turns a player's draw points into cards and draws them.
 */
#include "rules/hand/DrawCardsFromCount.h"

#include "rules/hand/AdjustDrawCount.h"
#include "rules/hand/DrawCards.h"
#include "rules/hand/DrawCountStrategy.h"

namespace quill {

INJECTABLE(DrawCardsFromCount)

Chain<> DrawCardsFromCount::fromAction(std::string owner, Action source, PlayerSpell::Mods mods) {
    co_await draw_->draw(owner, source, takeCards(owner), {}, mods);
}

std::int32_t DrawCardsFromCount::takeCards(const std::string& owner) {
    const std::int32_t cards = count_->get(owner);
    // Only whole cards are paid for, and the rest stays: of 300 points, 2 cards take 240 and leave
    // 60.
    adjust_->execute(owner, -cards * DrawCountStrategy::POINTS_PER_CARD);
    return cards;
}

}  // namespace quill
