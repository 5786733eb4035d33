#pragma once

#include "platform/events/Event.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"

namespace quill {

struct AttackDamage {
    Action action;
    DamageGroupPtr damage;
};

/// What an attacker has done with its strike, for achievements.
inline constexpr platform::Event<AttackDamage> ATTACK_DAMAGE_DEALT{"attackDamageDealt"};

}  // namespace quill
