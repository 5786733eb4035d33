#pragma once

#include <cstdint>

#include "core/game/gameplay/combat/Strike.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class AttributeProvider;
class CastSpellOnDamaged;
class CastSpellOnHit;
class ChangeHealth;
class CombatAnimator;
class CombatObjectModel;
class EffectsManager;
class EffectsProvider;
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
    Inject<PayInCoins> coins_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsProvider> effects_;
    Inject<EffectsManager> effectsManager_;
    Inject<MatchSounds> sounds_;
};

}  // namespace client
