/*
 * Reacts when a player gains gold: first the cards in hand that have greed grow, then the player's
 * living pieces cast their "greed" cards. Each piece gets its own group, which ends before the
 * next piece is looked at, so its effects are read as the casts before have left them.
 */
#include "rules/play/triggers/CastOnGainGold.h"

#include <fmt/format.h>

#include "base/LoggedError.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastOnGainGold)

Chain<> CastOnGainGold::activateProcs(std::string owner, std::int32_t amount) {
    if (amount == 0) co_return;
    feedHand(owner, amount);
    const bool isScaled = !content_->flag("greedNotScale");
    // A copy, since the casts below can change the board while the loop waits.
    Pieces pieces = match_->getCombatObjects();
    std::erase_if(pieces,
                  [&](const Piece& piece) { return piece->isDead() || piece->owner() != owner; });
    for (const Piece& piece : pieces) {
        // The one before may have killed it or taken it over.
        if (piece->isDead() || piece->owner() != owner) continue;
        // A gain of 3 passes 3 on to the cards, or 1 if the match has the flag "greedNotScale".
        co_await castGreed(piece, isScaled ? amount : 1);
    }
}

void CastOnGainGold::feedHand(std::string_view owner, std::int32_t amount) {
    const PlayerSpells* hand = match_->getPlayerSpells(owner);
    // Without a hand this is logged and left, and the pieces still cast.
    if (!hand) {
        const std::int32_t turn = match_->matchData() ? match_->matchData()->turnCount : 0;
        send(LOG_ERROR, {.message = fmt::format("Invalid spells {} {}", owner, turn)});
        return;
    }
    bool isAnyFed = false;
    for (const HandCard& card : hand->getList()) {
        const Spell* definition = content_->card(card->name);
        if (!definition || definition->greed.empty()) continue;
        // The definition names the mod that grows. It adds up over the match: a card at 2 stands
        // at 5 after a gain of 3.
        card->setMod(definition->greed, card->mod(definition->greed) + amount);
        isAnyFed = true;
    }
    // Sent once for the whole hand, and not at all if no card has changed.
    if (isAnyFed) send(SpellEvent::LIST_UPDATED);
}

Chain<> CastOnGainGold::castGreed(Piece piece, std::int32_t times) {
    // A negative amount lowers the mods in the hand, but casts nothing when it is scaled.
    if (times <= 0) co_return;
    const CastGroup group = casts_->getGroup();
    const auto cards = effects_->getEffectsWithStringValues(piece, "greed", EffectFilter::BASIC);
    group->addFromEffectList(piece->owner(), cards, piece, nullptr, times);
    co_await casts_->executeAndRelease(group);
}

}  // namespace quill
