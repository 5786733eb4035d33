#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class FacingUpdate;

/// Turns an attacker toward its target; in the same column it stays as it is.
class SetFacingFromAttack {
public:
    void execute(const Piece& attacker, const Piece& target) const;

private:
    Inject<FacingUpdate> facing_;
};

}  // namespace client
