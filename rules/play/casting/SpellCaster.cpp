#include <algorithm>
#include <memory>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/Inject.h"
#include "base/Injector.h"
#include "rules/play/casting/PayForSpell.h"
#include "rules/play/casting/SpellActivateComponents.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Shows the picture of a played card on its way to the board, and away from it.
class SlideCardToBattlefield : public BusListener {
public:
    /// Until the card is where it acts.
    Chain<> execute(std::shared_ptr<SpellAction> action, const Spell& spell);
    Chain<> swipeAway(std::shared_ptr<SpellAction> action);

private:
    Chain<> reveal(std::shared_ptr<SpellAction> action, const Spell& spell);
    void dispatchSound(const SpellAction& action, const Spell& spell);

    Inject<CardFeedback> cards_;
    Inject<CombatAnimator> animator_;
    Inject<CurrentPlayer> player_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchSounds> sounds_;
};

INJECTABLE(SlideCardToBattlefield)

Chain<> SlideCardToBattlefield::execute(std::shared_ptr<SpellAction> action, const Spell& spell) {
    if (!spell.trapReveal.empty()) co_return co_await reveal(action, spell);
    if (action->isSubAction) co_return;
    // The other player's card lies beside its target already.
    if (action->owner == player_->id()) {
        co_await answered([&](Done done) { cards_->slideToBattlefield(action, std::move(done)); });
        send(SpellEvent::SLIDE_TO_MAP_COMPLETE);
    }
    dispatchSound(*action, spell);
}

/// The trap's own card, in place of what it casts.
Chain<> SlideCardToBattlefield::reveal(std::shared_ptr<SpellAction> action, const Spell& spell) {
    action->overrideCardDisplay = spell.trapReveal;
    send(CombatObjectEvent::UPDATE, mainBase_->findByOwner(action->owner));
    co_await answered([&](Done done) { cards_->reveal(action, std::move(done)); });
}

void SlideCardToBattlefield::dispatchSound(const SpellAction& action, const Spell& spell) {
    if (spell.components.empty()) return;
    const SpellSpriteData look = animator_->getData(action, *spell.components.front());
    if (look.skipSummonSound) return;
    if (spell.spell_type == "building") {
        sounds_->play("building_place");
    } else if (spell.spell_type.starts_with("unit") || spell.spell_type == "support_unit") {
        sounds_->play("unit_place");
    } else if (look.isOfCard()) {
        sounds_->play(look.sound);
    }
}

Chain<> SlideCardToBattlefield::swipeAway(std::shared_ptr<SpellAction> action) {
    if (action->isSubAction) co_return;
    co_await answered([&](Done done) { cards_->swipeAway(action, std::move(done)); });
}

/// Gives a card the target that chance picks for it, where it does. Chance comes from the lists
/// that the server dealt for the turn.
class SettleSpellTarget {
public:
    /// False for a random card for which no target is left.
    bool execute(SpellAction& action, const Spell& spell) const;

private:
    bool isRedirected(const SpellAction& action, const Spell& spell) const;
    void redirect(SpellAction& action) const;

    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
};

INJECTABLE(SettleSpellTarget)

bool SettleSpellTarget::execute(SpellAction& action, const Spell& spell) const {
    if (spell.target_type == "random") {
        auto& dealt = match_->matchData()->getRandomTargets();
        if (dealt.empty()) return false;
        action.target = dealt.front();
        dealt.erase(dealt.begin());
    }
    if (isRedirected(action, spell)) redirect(action);
    return true;
}

bool SettleSpellTarget::isRedirected(const SpellAction& action, const Spell& spell) const {
    if (action.isSubAction || !spell.target.isCombatTargetType()) return false;
    return std::ranges::any_of(match_->boardObjects(), [&](const Piece& piece) {
        return !piece->isDead() &&
               effects_->getEffects(piece, "randomSpells", EffectFilter::BASIC) > 0;
    });
}

/// To any living piece, whatever the card may be aimed at.
void SettleSpellTarget::redirect(SpellAction& action) const {
    MatchData& state = *match_->matchData();
    auto& dealt = state.getRandomEnemyList(state.turnCount);
    const auto isAlive = [](const Piece& piece) { return piece && !piece->isDead(); };
    const auto drawn = std::ranges::find_if(
        dealt, [&](const std::string& id) { return isAlive(match_->getExistingCombatObject(id)); });
    if (drawn != dealt.end()) {
        action.target = *drawn;
        dealt.erase(drawn);
        return;
    }
    const Pieces& pieces = match_->boardObjects();
    const auto first = std::ranges::find_if(pieces, isAlive);
    if (first != pieces.end()) action.target = (*first)->id();
}

/// Casts a card, whoever plays it. Unless it is a trap that springs, all until its picture slides
/// to the board happens at once: the other player is told then, and needs what was decided.
class SpellCaster : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<SpellAction> action);

private:
    /// Words in the middle of the screen, and the time to read them.
    Chain<> announce(std::string text, std::string style);
    Chain<> dismissCard(std::shared_ptr<SpellAction> action);

    Inject<CombatAnimator> animator_;
    Inject<GameTexts> texts_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PayForSpell> payment_;
    Inject<SettleSpellTarget> target_;
    Inject<SlideCardToBattlefield> picture_;
    Inject<SpellActivateComponents> components_;
};

INJECTABLE(SpellCaster)

template <>
Chain<ActionEnd> carryOut<SpellAction>(Injector& injector, const Action& action) {
    return injector.get<SpellCaster>().execute(std::static_pointer_cast<SpellAction>(action));
}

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
