#pragma once

#include <cstdint>

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class FigureMotion;

/// Turns a unit, and its figure with it. Buildings never turn.
class FacingUpdate {
public:
    void update(const Piece& piece, std::int32_t facing) const;

private:
    Inject<FigureMotion> figures_;
};

}  // namespace client
