#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ChangeHealth;
class DamageGroup;

/// Damages a piece, its armour points first.
class DealDamage {
public:
    void execute(const Piece& piece, double amount, bool dispatchUpdate = true);

private:
    Inject<ChangeHealth> health_;
};

/// Takes the health of everybody whom a strike hit; the display follows later.
class ApplyAttackDamage {
public:
    void applyWithoutDisplay(const DamageGroup& damage);

private:
    Inject<ChangeHealth> health_;
    Inject<DealDamage> dealDamage_;
};

}  // namespace quill
