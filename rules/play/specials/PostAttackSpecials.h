#pragma once

#include <cstdint>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class AttributeProvider;
class CastSpellOnDamaged;
class CastSpellOnHit;
class ChangeHealth;
class CombatAnimator;
class EffectsManager;
class EffectsProvider;
class MatchContent;
class MatchSounds;
class PayInCoins;

/// What a strike sets off once everybody has seen its damage.
class PostAttackSpecials {
public:
    Chain<> attackSpecials(Strike strike);
    Chain<> counterSpecials(Strike strike);

private:
    /// Heals the attacker by what its strike has taken from others.
    Chain<> lifesteal(Strike strike);
    std::int32_t stolen(const Strike& strike) const;
    Chain<> goldOnHit(Strike strike);
    void removeEffectCharges(const Piece& attacker);

    Inject<CombatAnimator> animator_;
    Inject<AttributeProvider> attributes_;
    Inject<CastSpellOnDamaged> castOnDamaged_;
    Inject<CastSpellOnHit> castOnHit_;
    Inject<ChangeHealth> changeHealth_;
    Inject<MatchContent> content_;
    Inject<PayInCoins> coins_;
    Inject<EffectsProvider> effects_;
    Inject<EffectsManager> effectsManager_;
    Inject<MatchSounds> sounds_;
};

}  // namespace quill
