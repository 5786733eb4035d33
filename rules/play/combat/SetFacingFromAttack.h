#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class FacingUpdate;

/// Turns an attacker toward its target; in the same column it stays as it is.
class SetFacingFromAttack {
public:
    void execute(const Piece& attacker, const Piece& target) const;

private:
    Inject<FacingUpdate> facing_;
};

}  // namespace quill
