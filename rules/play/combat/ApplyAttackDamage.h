#pragma once

#include "base/Inject.h"

namespace quill {

class DamageGroup;
class DealDamage;
class MatchModel;

/// Takes the health of everybody whom a strike hit; the display follows later.
class ApplyAttackDamage {
public:
    void applyWithoutDisplay(const DamageGroup& damage);

private:
    Inject<DealDamage> dealDamage_;
    Inject<MatchModel> match_;
};

}  // namespace quill
