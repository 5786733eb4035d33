#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class CombatObjectModel;

/// Whether a piece casts for its friends in place of attacking.
class CanHealStrategy {
public:
    bool canSupportCast(const Piece& piece) const;

private:
    Inject<CombatObjectModel> definitions_;
};

}  // namespace client
