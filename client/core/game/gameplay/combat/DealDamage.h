#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class ChangeHealth;

/// Damages a piece, its armour points first.
class DealDamage {
public:
    void execute(const Piece& piece, double amount, bool dispatchUpdate = true);

private:
    Inject<ChangeHealth> health_;
};

}  // namespace client
