#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ChangeHealth;

/// Damages a piece, its armour points first.
class DealDamage {
public:
    void execute(const Piece& piece, double amount, bool dispatchUpdate = true);

private:
    Inject<ChangeHealth> health_;
};

}  // namespace quill
