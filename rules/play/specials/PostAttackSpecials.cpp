#include "rules/play/specials/PostAttackSpecials.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/hand/PayInCoins.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/triggers/CastSpellOnDamaged.h"
#include "rules/play/triggers/CastSpellOnHit.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Heals an attacker by what its strike has taken from others.
class Lifesteal {
public:
    Chain<> execute(Strike strike);

private:
    std::int32_t stolen(const Strike& strike) const;

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> health_;
    Inject<CombatAnimator> animator_;
    Inject<MatchContent> content_;
    Inject<MatchSounds> sounds_;
};

INJECTABLE(Lifesteal)

Chain<> Lifesteal::execute(Strike strike) {
    const Piece healed = strike.striking;
    std::int32_t amount = stolen(strike);
    if (amount == 0) co_return;
    sounds_->play("impact_heal");
    amount = std::min(amount, attributes_->maxHealth(healed) - healed->health());
    if (amount == 0) co_return;
    const auto heal = std::make_shared<DamageGroup>();
    heal->add(healed, amount);
    co_await animator_->numbers(heal, "heal");
    health_->execute(healed, amount);
}

std::int32_t Lifesteal::stolen(const Strike& strike) const {
    if (strike.striking->isDead() || !content_->definition(strike.striking).lifesteal) return 0;
    std::int32_t sum = 0;
    for (const DamageInstance& hit : strike.damage->all()) {
        sum += std::min(hit.damage, hit.originalHealth + hit.originalArmor);
    }
    return sum;
}

INJECTABLE(PostAttackSpecials)

Chain<> PostAttackSpecials::attackSpecials(Strike strike) {
    effectsManager_->checkResolve();
    co_await lifesteal_->execute(strike);
    co_await goldOnHit(strike);
    co_await castOnDamaged_->onAttacker(strike);
    co_await castOnDamaged_->onSelfAfterAttack(strike);
    co_await castOnHit_->execute(strike);
    co_await castOnDamaged_->execute(strike);
    removeEffectCharges(strike.striking);
}

Chain<> PostAttackSpecials::counterSpecials(Strike strike) {
    effectsManager_->checkResolve();
    co_await lifesteal_->execute(strike);
    co_await castOnDamaged_->execute(strike);
}

Chain<> PostAttackSpecials::goldOnHit(Strike strike) {
    const double gold = effects_->getEffects(strike.striking, "goldOnHitEnemy");
    co_await coins_->execute({.owner = strike.striking->owner(),
                              .amount = platform::toInt32(gold),
                              .from = strike.striking});
}

void PostAttackSpecials::removeEffectCharges(const Piece& attacker) {
    const PieceEffects charged = attacker->getAllEffectInstancesWithCharges();
    if (charged.empty()) return;
    for (const char* kind : {"damage", "attack", "knockback", "castOnKill", "onHitOnTarget"}) {
        effectsManager_->removeForEffectStr(attacker, kind, &charged);
    }
}

}  // namespace quill
