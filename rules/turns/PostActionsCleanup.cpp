#include "rules/turns/PostActionsCleanup.h"

#include "rules/actions/ActionQueue.h"
#include "rules/effects/AttributeProvider.h"
#include "rules/effects/EffectsManager.h"
#include "rules/gold/PayInCoins.h"
#include "rules/gold/PlayerResourceModel.h"
#include "rules/hand/ModifySpellModel.h"
#include "rules/match/MatchEvent.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/ChangeCombatObjects.h"
#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/triggers/CastOnEffectExpire.h"
#include "rules/triggers/CastOnGainGold.h"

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
    const CastGroup onAwaken = expire_->getCastOnAwaken(awakening, nullptr);
    effects_->decrement();
    co_await expire_->castSpellsGroup(afterwards);
    co_await expire_->castSpellsGroup(awakening);
    co_await expire_->castSpellsGroup(onAwaken);
}

void PostActionsCleanup::mendArmor() {
    for (const Piece& piece : match_->getCombatObjects()) {
        piece->armor = std::max(piece->armor, attributes_->maxArmor(piece));
    }
}

}  // namespace quill
