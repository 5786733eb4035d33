#pragma once

#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/combat/DamageGroup.h"
#include "platform/events/Event.h"

namespace client {

struct AttackDamage {
    Action action;
    DamageGroupPtr damage;
};

/// What an attacker has done with its strike, for achievements.
inline constexpr platform::Event<AttackDamage> ATTACK_DAMAGE_DEALT{"attackDamageDealt"};

}  // namespace client
