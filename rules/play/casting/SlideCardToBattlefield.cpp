/*
 * Plays the card's picture and sound around a cast as coroutines that end only when the display
 * reports back, so a caller that awaits them holds up the effects until the card has arrived. A
 * trap reveal replaces the slide and the summoning sound altogether. The action is passed as a
 * shared pointer by value, which keeps it alive while a chain is suspended.
 */
#include "rules/play/casting/SlideCardToBattlefield.h"

#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(SlideCardToBattlefield)

Chain<> SlideCardToBattlefield::execute(std::shared_ptr<SpellAction> action, const Spell& spell) {
    // Tested before isSubAction, so that a trap is revealed even when it is cast as a sub-action.
    if (!spell.trapReveal.empty()) co_return co_await reveal(action, spell);
    if (action->isSubAction) co_return;
    // The other player's card lies beside its target already.
    if (action->owner == player_->id()) {
        // The chain sleeps until the display calls done; only then is the slide announced as
        // complete.
        co_await answered([&](Done done) { cards_->slideToBattlefield(action, std::move(done)); });
        send(SpellEvent::SLIDE_TO_MAP_COMPLETE);
    }
    dispatchSound(*action, spell);
}

/// The trap's own card, in place of what it casts.
Chain<> SlideCardToBattlefield::reveal(std::shared_ptr<SpellAction> action, const Spell& spell) {
    action->overrideCardDisplay = spell.trapReveal;
    // Sent after the override is set, so that listeners to the update already find the trap's card
    // in the action.
    send(CombatObjectEvent::UPDATE, mainBase_->findByOwner(action->owner));
    co_await answered([&](Done done) { cards_->reveal(action, std::move(done)); });
}

void SlideCardToBattlefield::dispatchSound(const SpellAction& action, const Spell& spell) {
    if (spell.components.empty()) return;
    // Only the first component is asked whether the sound should be left out.
    if (animator_->getData(action, *spell.components.front()).skipSummonSound) return;
    if (spell.spell_type == "building") {
        sounds_->play("building_place");
    } else if (spell.spell_type.starts_with("unit") || spell.spell_type == "support_unit") {
        sounds_->play("unit_place");
    }
}

Chain<> SlideCardToBattlefield::swipeAway(std::shared_ptr<SpellAction> action) {
    if (action->isSubAction) co_return;
    co_await answered([&](Done done) { cards_->swipeAway(action, std::move(done)); });
}

}  // namespace quill
