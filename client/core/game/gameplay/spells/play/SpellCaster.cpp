/*
 * Takes a card from its action through to its effects. The order is fixed: settle the target, fill
 * in the action's data, pay, show the card, run its components, then dismiss its picture. An
 * unknown card or an unsettled target ends the action early, before anything is paid. The action
 * is shared by all these steps, which read and add to it.
 */
#include "core/game/gameplay/spells/play/SpellCaster.h"

#include "core/game/cards/Spell.h"
#include "core/game/cards/SpellModel.h"
#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/show/CombatAnimator.h"
#include "core/game/gameplay/spells/play/PayForSpell.h"
#include "core/game/gameplay/spells/play/SettleSpellTarget.h"
#include "core/game/gameplay/spells/play/SlideCardToBattlefield.h"
#include "core/game/gameplay/spells/play/SpellActivateComponents.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"
#include "core/game/nux/IsTutorialStrategy.h"
#include "core/game/nux/NuxEvent.h"
#include "core/game/nux/NuxModel.h"
#include "core/game/outside/GameTexts.h"

namespace client {

INJECTABLE(SpellCaster)

Chain<ActionEnd> SpellCaster::execute(std::shared_ptr<SpellAction> action) {
    // This pointer is read again after several waits, so the card data must stay in place until
    // the end.
    const Spell* spell = spells_->getSpell(action->spell, match_->currentVersion());
    if (!spell) co_return ActionEnd::COMPLETE;
    if (!spell->trapReveal.empty()) co_await announce(action, "game.trapActivated", "exciting");

    // A trap with a reveal text is announced even if this step then ends the cast.
    if (!target_->execute(*action, *spell)) co_return ActionEnd::COMPLETE;
    // Must follow the step above, which settles the target.
    action->originalTarget = match_->matchData()->getCombatObjectOrGhost(action->target);
    components_->populateSpellData(*action);
    if (action->owner == player_->id()) completeTutorialSteps();
    payment_->execute(*action, *spell);

    co_await picture_->execute(action, *spell);
    co_await components_->execute(action);
    // Not awaited, so COMPLETE can be returned before the picture is gone.
    match_->run(dismissCard(action));  // while the next action begins
    if (spell->trap) {
        co_await answered([&](Done done) { animator_->timedCallback(0.4, action, done); });
        co_await announce(action, "game.trapCard", "fade");
    }
    co_return ActionEnd::COMPLETE;
}

// The strings are taken by value, so they live in the coroutine while it waits.
Chain<> SpellCaster::announce(Action action, std::string text, std::string style) {
    send(CENTER_FLYUP, {.text = texts_->get(text), .style = style});
    co_await answered([&](Done done) { animator_->timedCallback(1.5, action, done); });
}

// Called for cards of the player here alone; the opponent's cards must not advance the tutorial.
void SpellCaster::completeTutorialSteps() {
    nux_->complete("ShowPlayableCard");
    if (tutorial_->isTurnCount(3)) nux_->complete("SecondTurnIntro");
    nux_->complete("Track_PlayedUnit");
    // Needs tutorial 2, turn 2 and a step that is still open.
    if (tutorial_->isTutorialNumber(2) && tutorial_->isTurnCount(2) &&
        !nux_->isComplete("PiratePlayedUnit")) {
        nux_->complete("PiratePlayedUnit");
    }
}

// The action is held by value, as this may outlast execute. CARD_PLAYED goes out only once the
// swipe is over.
Chain<> SpellCaster::dismissCard(std::shared_ptr<SpellAction> action) {
    co_await picture_->swipeAway(action);
    send(NuxEvent::CARD_PLAYED);
}

}  // namespace client
