/*
 * Heals a target and, with an area heal, the friends next to it. The order matters: preHealBuff
 * comes first, then the amounts are fixed, the animation plays, the health rises and healingBuff
 * follows. giveEffects wraps each round of effects so that changes of max health are applied
 * together.
 */
#include "rules/play/combat/DoHeal.h"

#include "platform/data/Numbers.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(DoHeal)

Chain<> DoHeal::execute(Piece healer, Piece target) {
    const double areaShare = effects_->getEffects(healer, "aoeHeal");
    Pieces friends;
    if (platform::isOn(areaShare)) friends = heals_->friendsAround(healer, target);
    Pieces reached = friends;
    // The target goes first and is kept out of friends, because it gets the full heal and they get
    // only areaShare of it.
    reached.insert(reached.begin(), target);
    if (content_->unit(healer)) {
        co_await giveEffects("preHealBuff", healer, reached);
    }

    // Shared, because the animation receives the group as well.
    const auto heals = std::make_shared<DamageGroup>();
    heals->add(target, heals_->getHealAmount(healer, target));
    for (const Piece& piece : friends) {
        heals->add(piece, heals_->getHealAmount(healer, piece, areaShare));
    }
    co_await answered(
        [&](Done done) { animator_->healAnimation(healer, target, heals, std::move(done)); });

    // Waits for the animation, so the health doesn't rise before the heal has been seen.
    for (const DamageInstance& heal : heals->all()) health_->execute(heal.piece, heal.damage);
    co_await giveEffects("healingBuff", healer, heals->pieces());
    actions_->usedAttack(healer->id(), target->id());
}

/// Who can have more health than before, has it.
Chain<> DoHeal::giveEffects(std::string_view special, Piece healer, Pieces pieces) {
    // Taken before any effect is added, or the change in max health would be missed.
    const auto before = manager_->beginMaxHpSync();
    for (const std::string& effect : content_->definition(healer).specialValues(special)) {
        for (const Piece& piece : pieces) manager_->add(piece, effect, 1);
    }
    co_await manager_->applyMaxHpSync(manager_->endMaxHpSync(before));
}

}  // namespace quill
