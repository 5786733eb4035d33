/*
 * Moves cards into a hand: those handed in come first, then those from the deck, which the room in
 * the hand limits. After all are added and a short pause has passed, listeners are told, and
 * spells that react to drawing are cast. The draw ends when those casts have finished, so whoever
 * awaits it continues after them.
 */
#include "rules/play/hand/DrawCards.h"

#include <ranges>

#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/state/cards/PlayerDeck.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/outside/GameTexts.h"

namespace quill {

INJECTABLE(DrawCards)

Chain<> DrawCards::draw(std::string owner, Action source, std::int32_t count,
                        std::vector<std::string> cards, PlayerSpell::Mods mods) {
    // Cards that somebody gives come from there, and those that come along with them as well.
    const Action giver = cards.empty() ? nullptr : source;
    PlayerDeck* deck = match_->getDeck(owner);
    for (std::int32_t left = limitToHand(owner, count); left > 0; --left) {
        if (!deck || deck->getList().empty()) break;
        cards.push_back(deck->flush());
    }
    // Nothing drawn means no pause, no events and no casts.
    if (cards.empty()) co_return;
    for (const std::string& card : cards) add(owner, card, mods, giver);
    for (const std::string& card : std::views::reverse(cards)) feedback_->preload(card, owner, {});
    co_await Pause{0.5};
    send(SpellEvent::CARD_DRAWN, {.action = source});
    send(SpellEvent::LIST_UPDATED);
    co_await castOnDraw(owner, cards.size());
}

// With room for 2, a count of 3 gives 2 and, for the player here, an error. An overfull hand can
// make the result negative, which the loop in draw takes as no cards.
std::int32_t DrawCards::limitToHand(const std::string& owner, std::int32_t count) {
    if (!match_->matchData()) return 0;
    const std::int32_t room =
        content_->number("spellHandMax") - match_->matchData()->getSpellHandCount(owner);
    if (count <= room) return count;
    if (count > 0 && owner == player_->id()) {
        send(PlayerGameControlsEvent::ERROR, {.error = texts_->get("error.handIsFull")});
    }
    return room;
}

void DrawCards::add(const std::string& owner, const std::string& card,
                    const PlayerSpell::Mods& mods, const Action& giver) {
    const HandCard drawn = match_->addSpell(owner, card, mods, false);
    feedback_->comesFrom(drawn, giver);
    // There is no giver when the cards come from the deck alone, so ordinary draws of an opponent
    // aren't revealed.
    const bool isRevealed = giver && owner != player_->id() && content_->flag("revealRandomCards");
    if (isRevealed) feedback_->revealDrawn(drawn, owner);
}

// Takes the owner by value, because the text must live on through the waits.
Chain<> DrawCards::castOnDraw(std::string owner, std::size_t cards) {
    const auto casts = effects_->getEffectsWithStringValues(owner, "castSpellOnDraw");
    if (casts.empty()) {
        co_await Pause{0.7};
        co_return;
    }
    const CastGroup group = activate_->getGroup();
    // The whole draw makes one group: three cards pass the number 3 once instead of casting three
    // times.
    group->addFromEffectList(owner, casts, nullptr, nullptr, double(cards));
    co_await activate_->executeAndRelease(group);
}

}  // namespace quill
