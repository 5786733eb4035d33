#pragma once

#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/Piece.h"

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
