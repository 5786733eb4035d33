#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class FigureMotion;

/// Turns a unit, and its figure with it. Buildings never turn.
class FacingUpdate {
public:
    void update(const Piece& piece, std::int32_t facing) const;

private:
    Inject<FigureMotion> figures_;
};

/// Turns an attacker toward its target; in the same column it stays as it is.
class SetFacingFromAttack {
public:
    void execute(const Piece& attacker, const Piece& target) const;

private:
    Inject<FacingUpdate> facing_;
};

}  // namespace quill
