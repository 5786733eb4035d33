/*
 * Brings the board into order after a turn's steps, in a sequence that the parts rely on. Dead
 * units leave before effects age, and spells cast by ageing effects are awaited before treasure is
 * paid. Armour is mended after those spells, so what they took from it is restored as well.
 * Displays and listeners are told once all this is done.
 */
#include "rules/play/turns/PostActionsCleanup.h"

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/hand/PayInCoins.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/triggers/CastOnEffectExpire.h"
#include "rules/play/triggers/CastOnGainGold.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Pays out the treasure that a player has gathered.
class HandleTreasure {
public:
    Chain<> turnBegin(std::string owner);

private:
    Inject<CastOnGainGold> castOnGain_;
    Inject<PayInCoins> coins_;
    Inject<MatchModel> match_;
    Inject<PlayerResourceModel> gold_;
};

INJECTABLE(HandleTreasure)

Chain<> HandleTreasure::turnBegin(std::string owner) {
    const std::int32_t amount = match_->getTreasureAmount(owner);
    if (amount <= 0) co_return;
    // The treasure is taken away before the first wait, so the same sum can't be found and paid
    // again while the coins are under way. The amount read above serves all three calls: 3
    // treasure is taken, paid as 3 and reported as 3.
    gold_->gainTreasure(owner, -amount);
    co_await coins_->execute({.owner = owner, .amount = amount, .isTreasure = true});
    co_await castOnGain_->activateProcs(owner, amount);
}

INJECTABLE(PostActionsCleanup)

Chain<> PostActionsCleanup::tidy() {
    queue_->reset();
    removeDead();
    co_await ageEffects();
    co_await treasure_->turnBegin(match_->currentTurn());
    mendArmor();
    board_->updateDisplays();
    send(MatchEvent::MATCH_UPDATED);
    modifySpells_->turnReset();
}

void PostActionsCleanup::removeDead() {
    for (const Piece& unit : match_->getUnits()) {
        if (unit->isDead()) board_->removeInstance(unit, false);
    }
}

/// What effects cast is gathered while they still have the turn that they are about to lose.
Chain<> PostActionsCleanup::ageEffects() {
    const CastGroup afterwards = expire_->getPostDecrementCast();
    const CastGroup awakening = expire_->getAwakenCast();
    // This group is worked out from the awakening one, so it has to come second.
    const CastGroup onAwaken = expire_->getCastOnAwaken(awakening, nullptr);
    effects_->decrement();
    co_await expire_->castSpellsGroup(afterwards);
    co_await expire_->castSpellsGroup(awakening);
    co_await expire_->castSpellsGroup(onAwaken);
}

void PostActionsCleanup::mendArmor() {
    for (const Piece& piece : match_->getCombatObjects()) {
        // Armour is raised to its maximum but never lowered: 2 of 5 becomes 5, while 7 of 5 stays
        // 7.
        piece->armor = std::max(piece->armor, attributes_->maxArmor(piece));
    }
}

}  // namespace quill
