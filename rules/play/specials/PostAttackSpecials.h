/*
 * Declares the two sequences that follow a strike, one for attacks and a shorter one for
 * counterattacks.
 */
#pragma once

#include <cstdint>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/Strike.h"

namespace quill {

// This class and Lifesteal are defined in the source file, so a declaration has to do here.
class CastSpellOnDamaged;
class CastSpellOnHit;
class EffectsManager;
class EffectsProvider;
class Lifesteal;
class PayInCoins;

/// What a strike sets off once everybody has seen its damage.
class PostAttackSpecials {
public:
    // The strike is copied into the chain, which may run on after the caller's own is gone.
    Chain<> attackSpecials(Strike strike);
    Chain<> counterSpecials(Strike strike);

private:
    Chain<> goldOnHit(Strike strike);
    void removeEffectCharges(const Piece& attacker);

    Inject<CastSpellOnDamaged> castOnDamaged_;
    Inject<CastSpellOnHit> castOnHit_;
    Inject<PayInCoins> coins_;
    Inject<EffectsProvider> effects_;
    Inject<EffectsManager> effectsManager_;
    Inject<Lifesteal> lifesteal_;
};

}  // namespace quill
