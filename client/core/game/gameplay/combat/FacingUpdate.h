#pragma once

#include <cstdint>

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class BoardDisplay;
class FlipInstanceStrategy;

/// Turns a unit, and its picture with it. Buildings never turn.
class FacingUpdate {
public:
    void update(const Piece& piece, std::int32_t facing) const;

private:
    Inject<BoardDisplay> display_;
    Inject<FlipInstanceStrategy> flip_;
};

}  // namespace client
