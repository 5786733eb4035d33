#pragma once

#include "controller/bus/BusListener.h"

namespace client {

class DamageGroup;

/// Takes the health of everybody whom a strike hit; the display follows later.
class ApplyAttackDamage : public BusListener {
public:
    void applyWithoutDisplay(const DamageGroup& damage);
};

}  // namespace client
