#include "rules/play/casting/SpellCaster.h"

#include "rules/play/casting/PayForSpell.h"
#include "rules/play/casting/SettleSpellTarget.h"
#include "rules/play/casting/SlideCardToBattlefield.h"
#include "rules/play/casting/SpellActivateComponents.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameTexts.h"

namespace quill {

INJECTABLE(SpellCaster)

Chain<ActionEnd> SpellCaster::execute(std::shared_ptr<SpellAction> action) {
    const Spell* spell = content_->card(action->spell);
    if (!spell) co_return ActionEnd::COMPLETE;
    if (!spell->trapReveal.empty()) co_await announce("game.trapActivated", "exciting");

    if (!target_->execute(*action, *spell)) co_return ActionEnd::COMPLETE;
    action->originalTarget = match_->matchData()->getCombatObjectOrGhost(action->target);
    components_->populateSpellData(*action);
    payment_->execute(*action, *spell);

    co_await picture_->execute(action, *spell);
    co_await components_->execute(action);
    match_->run(dismissCard(action));  // while the next action begins
    if (spell->trap) {
        co_await animator_->moment(0.4);
        co_await announce("game.trapCard", "fade");
    }
    co_return ActionEnd::COMPLETE;
}

Chain<> SpellCaster::announce(std::string text, std::string style) {
    send(CENTER_FLYUP, {.text = texts_->get(text), .style = style});
    co_await animator_->moment(1.5);
}

Chain<> SpellCaster::dismissCard(std::shared_ptr<SpellAction> action) {
    co_await picture_->swipeAway(action);
    send(NuxEvent::CARD_PLAYED);
}

}  // namespace quill
