#pragma once

#include "rules/actions/IAction.h"
#include "rules/combat/DamageGroup.h"
#include "rules/pieces/Piece.h"

namespace quill {

/// One blow of an attack: that of the attacker, or that with which its target strikes back.
struct Strike {
    Piece striking;
    Piece struck;
    DamageGroupPtr damage;  // to whomever it reaches
    Action action;
    bool isCounterAttack = false;
};

}  // namespace quill
