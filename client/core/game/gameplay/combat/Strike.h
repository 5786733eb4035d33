#pragma once

#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/combat/DamageGroup.h"
#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// One blow of an attack: that of the attacker, or that with which its target strikes back.
struct Strike {
    Piece striking;
    Piece struck;
    DamageGroupPtr damage;  // to whomever it reaches
    Action action;
    bool isCounterAttack = false;
};

}  // namespace client
