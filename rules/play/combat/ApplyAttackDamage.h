#pragma once

#include "base/Inject.h"

namespace quill {

class DamageGroup;
class ChangeHealth;
class DealDamage;

/// Takes the health of everybody whom a strike hit; the display follows later.
class ApplyAttackDamage {
public:
    void applyWithoutDisplay(const DamageGroup& damage);

private:
    Inject<ChangeHealth> health_;
    Inject<DealDamage> dealDamage_;
};

}  // namespace quill
